/** What is said about a value that breaks the rule of its field. */
export class OrderFieldErrorMessages {
  static readonly ErrorConstants = {
    InvalidEmail: 'Please enter a valid email',
    InvalidFacilityName: 'Please enter a valid facility name',
    InvalidAddress: 'Please enter a valid address',
    InvalidCity: 'Please enter a valid city',
    InvalidContactPersonName: 'Please enter a valid contact person name',
    InvalidPhoneNumber: 'Please enter a valid phone number',
    InvalidLanguage: 'Please enter a valid language',
    InvalidNotes: 'Please enter a valid note',
    InvalidPatientName: 'Please enter a valid patient name',
    InvalidPatientId: 'Please enter a valid patient id',
    InvalidDrivingLicense: 'Please enter a valid driving license',
    InvalidNationalIdCard: 'Please enter a valid national id card',
    InvalidHealthInsurance: 'Please enter a valid health insurance',
    InvalidReferringPhysicianName: 'Please enter a valid referring physician name',
  } as const;
}
