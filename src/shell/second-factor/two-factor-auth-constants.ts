import { environment } from '../../core/environment';

export const TwoFactorAuthConstants = {
  UIMessages: {
    OTP_SENT_SUCCESSFULLY: 'OTP sent successfully!',
    OTP_PROVIDERS: 'Receive OTP on:',
    SEND_ONE_TIME_PASSWORD_LINK: 'Send One Time Password (OTP)',
    RESEND_ONE_TIME_PASSWORD_LINK: 'Resend One Time Password (OTP)',
    COPYRIGHT_MESSAGE: environment.legalNotice,
  },
  UIErrorMessages: {
    INVALID_OR_EXPIRED: 'OTP is either invalid or expired',
    RESENT_MAX_LIMIT_EXHAUSTED: 'All 3 attempts have been exhausted. Please try again after 5 minutes',
    SIX_DIGITS: '6 digit OTP number required',
  },
  UILabels: {
    OTP_NUMBER_INPUT: 'Enter the One Time Password (OTP)',
    EMAIL: 'Email',
    PHONE: 'Phone',
    BOTH_PROVIDERS: 'Both email and phone',
    SECOND_FACTOR_AUTH: 'Additional Authentication',
  },
} as const;
