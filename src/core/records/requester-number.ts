import type { ServiceRequest } from './service-requests';

/** The number at which the requester is called. Written without its leading 0, it needs the country code. */
export function requesterNumber({ requesterDetails }: ServiceRequest): string | undefined {
  const { countryCode = '', contactNumber } = requesterDetails ?? {};
  return contactNumber && !/^[+0]/.test(contactNumber) ? countryCode + contactNumber : contactNumber;
}
