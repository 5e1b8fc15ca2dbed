import { randomInt } from 'node:crypto';
import type { OtpStatus, OtpVerification } from '../../../src/core/records/users.ts';
import { oneTimePasswordToken, owesOneTimePassword, requireOwn } from '../../access.ts';
import { type Call, type Endpoint, Failure } from '../../endpoint.ts';
import { deliver } from '../../outside/mailbox.ts';
import type { Store } from '../../store.ts';
import { usersOf } from './people.ts';

const rules: Omit<OtpStatus, 'otpInfo'> = {
  noOfMaxRetryAttempts: 3,
  resendWaitingLimitInSeconds: 30,
  otpValidityInSeconds: 300,
};

/** After this many wrong attempts a password is void, because six digits could be guessed. */
const mostTries = 5;

interface Sent {
  password: string;
  wrongTries: number;
  resends: number;
  at: number;
}

/** Kept only in memory, because passwords are valid for a few minutes. */
const passwords = new WeakMap<Store, Map<string, Sent>>();

function sentTo({ store, caller }: Call): Sent | undefined {
  const sent = passwords.get(store)?.get(caller.id);
  const validity = rules.otpValidityInSeconds * 1000;
  return sent && Date.now() < sent.at + validity ? sent : undefined;
}

function status(call: Call): { data: OtpStatus } {
  const sent = sentTo(call);
  const otpInfo = sent && {
    noOfRetryAttempts: sent.resends,
    previousOtpInitiatedTime: new Date(sent.at).toISOString(),
  };
  return { data: { ...rules, ...(otpInfo ? { otpInfo } : {}) } };
}

function send(call: Call): { data: OtpStatus } {
  const { store, caller, query } = call;
  const { noOfMaxRetryAttempts, resendWaitingLimitInSeconds, otpValidityInSeconds } = rules;
  const user = usersOf(store).get(caller.organization, caller.id);
  const byEmail = query.get('notifythroughemail') === 'true';
  const bySms = query.get('notifythroughsms') === 'true';
  // The password counts in all organizations. Where none is asked for, the first sign-in alone can change the number that
  // it is sent to.
  if (!owesOneTimePassword(call, user)) throw new Failure(403, 'Your organization asks for no one-time password');
  if (!byEmail && !bySms) throw new Failure(400, 'Choose e-mail or SMS');
  if (bySms && !user?.contactNumber) throw new Failure(400, 'There is no contact number for an SMS');

  const previous = sentTo(call);
  const now = Date.now();
  // The page counts in whole seconds and may be slightly early: allow for that.
  const isWaiting = (seconds: number) => previous && now < previous.at + (seconds - 2) * 1000;
  if (isWaiting(resendWaitingLimitInSeconds)) {
    throw new Failure(400, 'Please wait before you ask for another one-time password');
  }
  const wasLast = previous && previous.resends >= noOfMaxRetryAttempts;
  if (wasLast && isWaiting(otpValidityInSeconds)) {
    throw new Failure(400, 'You have asked for too many one-time passwords. Please try again later');
  }
  const password = String(randomInt(1_000_000)).padStart(6, '0');
  const all = passwords.get(store) ?? new Map<string, Sent>();
  passwords.set(
    store,
    all.set(caller.id, { password, wrongTries: 0, resends: previous && !wasLast ? previous.resends + 1 : 0, at: now }),
  );

  const subject = 'Your one-time password';
  const text = `${password} is your one-time password for Orvanta. It is valid for ${Math.ceil(otpValidityInSeconds / 60)} minutes.`;
  if (byEmail) deliver(store, { to: caller.id, channel: 'email', subject, text });
  if (bySms) deliver(store, { to: `${user?.countryCode}${user?.contactNumber}`, channel: 'sms', subject, text });
  return status(call);
}

async function verify(call: Call): Promise<OtpVerification> {
  const { store, caller, query, services } = call;
  const sent = sentTo(call);
  if (!sent) throw new Failure(400, 'OTP is either invalid or expired');
  if (sent.wrongTries >= mostTries) {
    throw new Failure(400, 'Too many wrong attempts. Please ask for a new one-time password');
  }
  if (sent.password !== query.get('otp')) {
    sent.wrongTries++;
    throw new Failure(400, 'OTP is either invalid or expired');
  }
  passwords.get(store)?.delete(caller.id);
  return { data: true, token: await oneTimePasswordToken(caller, services) };
}

export const oneTimePasswordEndpoints: Endpoint[] = [
  {
    method: 'GET',
    path: '/user/api/otp/status',
    mayCall: 'member',
    duringSignIn: true,
    answer: (call) => {
      requireOwn(call, call.query.get('emailid'));
      return status(call);
    },
  },
  { method: 'POST', path: '/user/api/otp/send', mayCall: 'member', duringSignIn: true, answer: send },
  { method: 'POST', path: '/user/api/otp/verify', mayCall: 'member', duringSignIn: true, answer: verify },
];
