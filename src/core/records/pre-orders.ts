/** "Canceled" with one l, unlike the "Cancelled" of service requests; both travel. */
export const PreorderStatus = {
  Created: 'Created',
  Submitted: 'Submitted',
  Confirmed: 'Confirmed',
  Closed: 'Closed',
  Canceled: 'Canceled',
} as const;
export type PreorderStatus = (typeof PreorderStatus)[keyof typeof PreorderStatus];
