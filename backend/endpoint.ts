import type { Store } from './store.ts';

export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
export type Role = 'Requester' | 'HealthSpecialist' | 'Administrator' | 'SupportAdmin';

/** The person behind a verified token, as a member of the working organization. */
export interface Caller {
  id: string;
  role: Role;
  organization: string;
}

export interface Call {
  store: Store;
  caller: Caller;
  /** The values of the address, decoded, by the names in the endpoint's path. */
  params: Readonly<Record<string, string>>;
  /** Query values by lower-case name. */
  query: ReadonlyMap<string, string>;
  /** The JSON body; `undefined` when there is none. */
  body: unknown;
  headers: Headers;
  /** The address under which the caller reached application and backend. */
  origin: string;
}

/**
 * One line of the contract. Fixed words of a path win over values, letter case does not matter:
 * { method: 'GET', path: '/user/api/UserDetails/:email', mayCall: 'member', answer: (call) => ({ data: ... }) }
 */
export interface Endpoint {
  method: Method;
  path: string;
  /**
   * "anybody": nobody has to be signed in, `caller` is empty; "signedIn": no organization is asked for;
   * "member": any role in the working organization; "administrator": Administrator or SupportAdmin there.
   */
  mayCall: 'anybody' | 'signedIn' | 'member' | 'administrator' | readonly Role[];
  /** Sign-in makes these calls before the one-time password has been passed or the enrolment is complete. */
  duringSignIn?: boolean;
  /** A record becomes a JSON answer with status 200; a `Response` is sent as it is. */
  answer: (call: Call) => unknown;
}

/** An answer that is an error; `message` is written for the user. */
export class Failure extends Error {
  readonly status: number;

  constructor(status: number, message: string) {
    super(message);
    this.status = status;
  }
}
