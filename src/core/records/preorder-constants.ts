/** Texts and limits of the pre-orders' screens. */
export const OvelPreorderConstants = {
  UIInputLabels: {
    OVEL_TIME_SELECTION_LABEL: 'Choose an Appointment Time-slot (In hrs)',
    OVEL_DISCLAIMER_LABEL: 'Disclaimer',
    PROGRAM_QUESTIONNAIRE_LABEL: 'Program Questionnaire',
    CARDIOSMART_QUESTIONNAIRE_LABEL: 'CardioSmart Questionnaire',
    VITAL_SIGNS_LABEL: 'Vital Signs Information',
    BMI_LABEL: 'BMI',
    BMI_CLASSIFICATION_LABEL: 'BMI Classification',
    BP_CLASSIFICATION_LABEL: 'BP Classification',
    BP_DIASTOLIC_LABEL: 'BP Diastolic',
    BP_SYSTOLIC_LABEL: 'BP Systolic',
    CANCELLATION_DETAILS_LABEL: 'Cancellation Details',
    CANCELED_BY_LABEL: 'Canceled by:',
    REASON_LABEL: 'Reason:',
  },
  UIErrorMessages: {
    OVEL_MIN_DAY_ERROR: 'Please select at least one day to update preorder form.',
    INVALID_SLOT_DURATION: 'Duration should be between 10 - 1440 minutes',
    INVALID_END_TIME: 'You have entered an invalid end time.',
  },
  UIMessages: {
    No_PREORDER_AVAILABLE: 'No Preorders available',
    No_PREORDER_SELECTED: 'No preorder selected. Select a preorder on the table to see detailed information.',
    NO_TIME_SLOTS: 'No time slots available',
    SWITCH_TO_PORTRAIT_MODE: 'Please switch to portrait mode to request your appointment.',
    SELECT_CANCELLATION_REASON: 'What is your reason for cancellation?',
  },
  PreOrderRequestErrorMessages: {
    APPOINTMENT_DATE_REQUIRED: 'Please provide an appointment date.',
    INVALID_PHONE_NUMBER: 'You have entered an invalid phone number.',
    INVALID_PROGRAM_NAME: 'You have entered an invalid program name.',
    INVALID_PROGRAM_DESCRIPTION: 'You have entered an invalid program description.',
    INVALID_FACILITY_ADDRESS: 'You have entered an invalid facility address.',
  },
} as const;
