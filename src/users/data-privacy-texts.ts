/** What users read before they accept the data privacy terms. */
export const DataPrivacyMessageConstants = {
  dataPrivacyTerms: 'Data Privacy Policy',
  dataPrivacyContent:
    'Valdren processes the personal data that you enter above to dispatch health specialists to service requests. ' +
    'It uses them to identify you, to let the people who take part in a request reach you, and to send you the notices that you have chosen. ' +
    'They are seen by the organizations that you work for or order from, and by nobody else unless the law asks for it. ' +
    'The processing follows the Valdren Medvane Data Privacy Policy, which also tells your rights. ' +
    'Its legal basis is Article 6 (1) (b) and (f) of the General Data Protection Regulation (GDPR).',
  dataPrivacyForRemoteUsers:
    'The contact information (name, phone number and e-mail address) of the requester, the Onsite operator at modality and the radiologist in charge is stored in Europe.',
  dataPrivacyTermsContent: 'I have read and understood the ',
  medvaneDataPrivacyPolicy: 'Valdren Medvane Data Privacy Policy',
  dsa: 'Digital Services Act',
  dataPrivacyAlertMessageTitle: 'Read the Data Privacy Policy',
  dataPrivacyAlertMessage:
    'Please read the Valdren Medvane Data Privacy Policy and the Digital Services Act to continue with the application.',
} as const;
