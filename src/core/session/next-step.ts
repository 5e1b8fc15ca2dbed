import { homeOf } from '../records/homes';
import { type OnboardingStatus, UserRole, UserStatus, type VendorOrganizationRecord } from '../records/users';
import type { LoggedInUser } from '../state/stored/stored-state';

/** What a route says about who may enter it. */
export interface RouteData {
  expectedRole?: UserRole;
  onboardingStatus?: UserStatus;
  /**
   * Lets these roles in, whatever the state of their enrolment, and nobody else. The other two members then do not
   * count.
   */
  openTo?: readonly UserRole[];
  /** Marks the enrolment, the one place for users who have not accepted the data privacy terms. */
  component?: string;
}

/** What is known about a person who has signed in at the identity provider. */
export interface SignInFacts {
  /** Null until the account has been checked. */
  user: LoggedInUser | null;
  /** "2" after the identity provider's stronger sign-in, else "1"; some tokens have none. */
  assuranceLevel?: string;
  /** Whether the user comes back from the stronger sign-in. */
  isBackFromStepUp?: boolean;
  /** A one-time password has been passed. */
  hasSecondFactor?: boolean;
  /** The tab has changed to an organization that asks for the one-time password. */
  isSecondFactorOwed?: boolean;
  /** The working organization. */
  organization?: Pick<VendorOrganizationRecord, 'customMfaSettings' | 'zidmfaSettings' | 'profileStatus'> &
    Partial<Pick<VendorOrganizationRecord, 'features'>>;
  /** How far the user's enrolment has come; read only once nothing else is owed. */
  status?: OnboardingStatus;
  /** The address that the user had asked for before signing in. */
  askedFor?: string;
  /** The page that is about to be entered, when there is one. */
  route?: RouteData;
}

export type Step =
  /** The page may be entered. */
  | { do: 'enter' }
  | { do: 'open'; address: string }
  /** The login page finds out who this is. */
  | { do: 'checkAccount' }
  /** The page is not for this user, whose own home the login page finds. */
  | { do: 'goHome' }
  /** The identity provider asks for the stronger sign-in. */
  | { do: 'stepUp' }
  | { do: 'enterPassword' }
  | { do: 'readStatus' }
  | { do: 'refuse'; reason: string };

export const AccessDenied = {
  NotRegistered: 'Access is allowed only for registered user',
  InviteClosed: 'This invite is no longer active. Please contact your administrator',
} as const;

const refuse = (reason: string): Step => ({ do: 'refuse', reason });
const open = (address: string): Step => ({ do: 'open', address });

/** Decides what a sign-in needs next, on whichever page the user is. */
export function nextStep(facts: SignInFacts): Step {
  const { user, organization, route } = facts;
  if (!user) return { do: 'checkAccount' };

  const needsStrongSignIn = user.isZIDMFAEnabled || organization?.zidmfaSettings?.[user.role];
  if (needsStrongSignIn && facts.assuranceLevel !== '2') {
    // Asking once more would send the browser back and forth for ever.
    if (facts.isBackFromStepUp) return refuse(AccessDenied.NotRegistered);
    if (facts.assuranceLevel === '1') return { do: 'stepUp' };
    if (user.isZIDMFAEnabled) return refuse(AccessDenied.NotRegistered);
  }

  const needsPassword =
    user.isCustomMfaEnabled || organization?.customMfaSettings?.[user.role] || facts.isSecondFactorOwed;
  if (needsPassword && !facts.hasSecondFactor) return { do: 'enterPassword' };

  return route ? enter(user, route) : leaveSignIn(user, facts);
}

function enter(user: LoggedInUser, route: RouteData): Step {
  if (route.openTo) return route.openTo.includes(user.role) ? { do: 'enter' } : { do: 'goHome' };
  const isEnrolment = Boolean(route.component?.includes('EnrolluserComponent'));
  // The enrolment form serves every role.
  const isExpected = route.onboardingStatus === UserStatus.Invited || user.role === route.expectedRole;
  if (!user.isDataPrivacyTermsAccepted) {
    if (!isEnrolment) return open('/enroll');
    if (isExpected) return { do: 'enter' };
  } else if (isExpected && user.onboardingStatus === route.onboardingStatus) {
    return { do: 'enter' };
  }
  return user.onboardingStatus ? { do: 'goHome' } : { do: 'checkAccount' };
}

function leaveSignIn(user: LoggedInUser, { organization, status, askedFor }: SignInFacts): Step {
  const home = homeOf(user.role, organization?.features);
  if (!home) return refuse(AccessDenied.NotRegistered);
  if (!status) return { do: 'readStatus' };

  const isAdministrator = user.role === UserRole.Administrator || user.role === UserRole.SupportAdmin;
  if (isAdministrator && organization?.profileStatus === UserStatus.Pending) return open('/enroll/vendororganization');

  const terms = isAdministrator ? user.isDataPrivacyTermsAccepted : status.isDataPrivacyTermsAccepted;
  if (!terms && status.invitedStatus === UserStatus.Invited) return open('/enroll');
  if (status.invitedStatus !== UserStatus.Active) return refuse(AccessDenied.InviteClosed);
  return open(askedFor && askedFor !== '/' ? askedFor : home);
}
