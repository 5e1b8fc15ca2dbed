import { environment } from '../../core/environment';

export const LoginConstants = {
  UIMessages: {
    CUSTOMER_SUPPORT: 'Customer Support',
    CUSTOMER_SUPPORT_EMAIL: `Email: ${environment.HelpEmail}`,
  },
} as const;
