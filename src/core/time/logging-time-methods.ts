import { readInstant, writeLocal } from './texts';

/** What the backend stores for users who never signed in. */
const placeholders = ['01 Jan 2001', '0001-01-01'];

/** Texts of the user menus about the last sign-in. */
export const LoggingTimeMethods = {
  /** `lastLogin` and `timezone` are worked out anew from the user; both are empty for a user who never signed in. */
  setLastLoggingDateAndTimeZone<User extends { lastLogin?: string | null }>(
    user: User,
    _lastLogin: string | null,
    _timezone: string | null,
    locale: string,
  ) {
    const text = user.lastLogin ?? '';
    const hasSignedIn = !placeholders.some((placeholder) => text.includes(placeholder));
    const { lastlogin, timeZone } = this.convert24to12HourFormat(hasSignedIn ? text : '');
    return { loggedInUserObject: user, lastLogin: lastlogin, timezone: timeZone, locale };
  },

  convert24to12HourFormat(text: string) {
    const moment = readInstant(text);
    if (!moment) return { lastlogin: '', timeZone: '' };
    const long = new Date(moment.epochMilliseconds).toString();
    return {
      lastlogin: writeLocal(text, 'MMM dd, yyyy, hh:mm a,'),
      timeZone: long.slice(Math.max(long.indexOf('('), 0)),
    };
  },
};
