import { AppConstants } from '../../core/records/app-constants';

export const LoginConstants = {
  UIMessages: {
    CUSTOMER_SUPPORT: 'Customer Support',
    CUSTOMER_SUPPORT_EMAIL: `Email: ${AppConstants.HelpEmail}`,
  },
} as const;
