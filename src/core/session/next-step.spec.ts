import { UserRole, UserStatus, type VendorOrganizationRecord } from '../records/users';
import { AccessDenied, nextStep, type RouteData, type SignInFacts, type Step } from './next-step';
import type { LoggedInUser } from '../state/stored/stored-state';

const { Requester, HealthSpecialist, Administrator, SupportAdmin } = UserRole;
const { Active, Invited, Inactive, Pending, Completed } = UserStatus;

const user = (role: UserRole, more: Partial<LoggedInUser> = {}) =>
  ({ id: 'a@b.c', role, isDataPrivacyTermsAccepted: true, ...more }) as LoggedInUser;
const organization = (more: Partial<VendorOrganizationRecord> = {}) => ({ profileStatus: Completed, ...more });
const status = (invitedStatus: UserStatus, isDataPrivacyTermsAccepted = true) => ({
  invitedStatus,
  isDataPrivacyTermsAccepted,
});

const open = (address: string): Step => ({ do: 'open', address });
const refuse = (reason: string): Step => ({ do: 'refuse', reason });
const notRegistered = refuse(AccessDenied.NotRegistered);

type Case = [string, SignInFacts, Step];

describe('nextStep', () => {
  const strong = { isZIDMFAEnabled: true };
  const strongByRole = organization({ zidmfaSettings: { Requester: true } });
  const passwordByRole = organization({ customMfaSettings: { Requester: true } });
  const requester = user(Requester);

  it.each<Case>([
    ['nobody is known yet', { user: null }, { do: 'checkAccount' }],
    ['the user needs the stronger sign-in', { user: user(Requester, strong), assuranceLevel: '1' }, { do: 'stepUp' }],
    ['the role needs it', { user: requester, assuranceLevel: '1', organization: strongByRole }, { do: 'stepUp' }],
    [
      'another role needs it',
      { user: user(Administrator), assuranceLevel: '1', organization: strongByRole },
      { do: 'readStatus' },
    ],
    [
      'it was asked for, but did not come',
      { user: requester, assuranceLevel: '1', isBackFromStepUp: true, organization: strongByRole },
      notRegistered,
    ],
    ['the user needs it, but the provider has no levels', { user: user(Requester, strong) }, notRegistered],
    [
      'the role needs it, but the provider has no levels',
      { user: requester, organization: strongByRole },
      { do: 'readStatus' },
    ],
    [
      'both factors are owed',
      { user: user(Requester, { ...strong, isCustomMfaEnabled: true }), assuranceLevel: '1' },
      { do: 'stepUp' },
    ],
    [
      'the stronger sign-in was used, the password is owed',
      { user: user(Requester, { ...strong, isCustomMfaEnabled: true }), assuranceLevel: '2' },
      { do: 'enterPassword' },
    ],
    ['the role owes the password', { user: requester, organization: passwordByRole }, { do: 'enterPassword' }],
    ['the tab owes the password', { user: requester, isSecondFactorOwed: true }, { do: 'enterPassword' }],
    [
      'the password has not been passed',
      { user: requester, organization: passwordByRole, hasSecondFactor: false },
      { do: 'enterPassword' },
    ],
    [
      'the password has been passed',
      { user: requester, isSecondFactorOwed: true, organization: passwordByRole, hasSecondFactor: true },
      { do: 'readStatus' },
    ],
  ])('asks for one thing after the other: %s', (_name, facts, step) => {
    expect(nextStep(facts)).toEqual(step);
  });

  const pending = organization({ profileStatus: Pending });
  const withoutTerms = { isDataPrivacyTermsAccepted: false };

  it.each<Case>([
    ['a requester', { user: requester, status: status(Active) }, open('/user/requester/orders')],
    [
      'a specialist',
      { user: user(HealthSpecialist), status: status(Active) },
      open('/user/healthspecialist/dashboard'),
    ],
    [
      'an administrator',
      { user: user(Administrator), status: status(Active) },
      open('/user/administrator/serviceRequest/list'),
    ],
    [
      'an administrator of pre-orders',
      { user: user(Administrator), status: status(Active), organization: organization({ features: ['ovel'] }) },
      open('/user/administrator/preorders'),
    ],
    [
      'a support administrator',
      { user: user(SupportAdmin), status: status(Active) },
      open('/user/supportadmin/dashboard'),
    ],
    ['somebody of an unknown role', { user: user('Guest' as UserRole), status: status(Active) }, notRegistered],
    [
      'a user who asked for a page',
      { user: requester, status: status(Active), askedFor: '/user/requester/order/7' },
      open('/user/requester/order/7'),
    ],
    [
      'a user who asked for nothing',
      { user: requester, status: status(Active), askedFor: '/' },
      open('/user/requester/orders'),
    ],
    ['an invited requester', { user: requester, status: status(Invited, false), askedFor: '/user' }, open('/enroll')],
    [
      'an invited requester who once accepted',
      { user: requester, status: status(Invited) },
      refuse(AccessDenied.InviteClosed),
    ],
    [
      'an inactive specialist',
      { user: user(HealthSpecialist), status: status(Inactive, false) },
      refuse(AccessDenied.InviteClosed),
    ],
    // Of administrators the user's own record counts.
    ['an invited administrator', { user: user(Administrator, withoutTerms), status: status(Invited) }, open('/enroll')],
    [
      'an administrator of a new organization',
      { user: user(Administrator), status: status(Inactive), organization: pending },
      open('/enroll/vendororganization'),
    ],
    [
      'a support administrator of a new organization',
      { user: user(SupportAdmin, withoutTerms), status: status(Pending), organization: pending },
      open('/enroll/vendororganization'),
    ],
    [
      'a requester of a new organization',
      { user: requester, status: status(Active), organization: pending },
      open('/user/requester/orders'),
    ],
  ])('leads %s on', (_name, facts, step) => {
    expect(nextStep(facts)).toEqual(step);
  });

  const area: RouteData = { expectedRole: Requester, onboardingStatus: Active };
  const enrolment: RouteData = { component: 'EnrolluserComponent', onboardingStatus: Invited };
  const active = { onboardingStatus: Active };
  const profile: RouteData = { openTo: [Administrator, SupportAdmin], component: 'EnrolluserComponent' };

  it.each<Case>([
    ['an active user into the own area', { user: user(Requester, active), route: area }, { do: 'enter' }],
    ['a user of another role', { user: user(Administrator, active), route: area }, { do: 'goHome' }],
    // Such a user keeps the address that was asked for.
    ['a user whose account was not checked to the end', { user: requester, route: area }, { do: 'checkAccount' }],
    [
      'a user without accepted terms',
      { user: user(Requester, { ...active, ...withoutTerms }), route: area },
      open('/enroll'),
    ],
    [
      'the same user into the enrolment',
      { user: user(Requester, { ...active, ...withoutTerms }), route: enrolment },
      { do: 'enter' },
    ],
    ['an enrolled user into the enrolment', { user: user(Requester, active), route: enrolment }, { do: 'goHome' }],
    [
      'a user who owes the password',
      { user: user(Requester, { ...active, isCustomMfaEnabled: true }), route: area },
      { do: 'enterPassword' },
    ],
    [
      'a support administrator of a new organization into its profile',
      { user: user(SupportAdmin, { onboardingStatus: Pending, ...withoutTerms }), route: profile },
      { do: 'enter' },
    ],
    ['a requester into it', { user: user(Requester, active), route: profile }, { do: 'goHome' }],
    [
      'an administrator into it who owes the password',
      { user: user(Administrator, active), isSecondFactorOwed: true, route: profile },
      { do: 'enterPassword' },
    ],
  ])('decides about %s', (_name, facts, step) => {
    expect(nextStep(facts)).toEqual(step);
  });
});
