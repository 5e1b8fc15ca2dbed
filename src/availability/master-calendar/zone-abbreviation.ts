import { isSameZone } from '../../core/time/zones';

/**
 * The abbreviations of the offered zones in the time-zone database, summer time last. Browsers know few of them, and
 * others in each language. Zones that are not listed have no abbreviation there.
 */
const letters: Readonly<Record<string, string>> = {
  SST: 'Pacific/Midway',
  HST: 'Pacific/Honolulu',
  'AKST AKDT': 'America/Anchorage',
  'PST PDT': 'America/Los_Angeles Asia/Manila',
  'MST MDT': 'America/Phoenix America/Denver America/Mazatlan',
  'CST CDT': 'America/Chicago America/Mexico_City America/Regina America/Guatemala America/Havana',
  'EST EDT': 'America/New_York',
  'AST ADT': 'America/Halifax',
  'NST NDT': 'America/St_Johns',
  'GMT BST': 'Europe/London',
  GMT: 'Africa/Abidjan',
  'CET CEST': 'Europe/Berlin Europe/Paris Europe/Warsaw Europe/Budapest',
  WAT: 'Africa/Lagos',
  'EET EEST': 'Europe/Athens Europe/Helsinki Europe/Chisinau Asia/Beirut Africa/Cairo Africa/Tripoli',
  'IST IDT': 'Asia/Jerusalem Asia/Calcutta',
  SAST: 'Africa/Johannesburg',
  CAT: 'Africa/Windhoek',
  EAT: 'Africa/Nairobi',
  MSK: 'Europe/Moscow',
  PKT: 'Asia/Karachi',
  CST: 'Asia/Shanghai Asia/Taipei',
  AWST: 'Australia/Perth',
  JST: 'Asia/Tokyo',
  KST: 'Asia/Seoul',
  'ACST ACDT': 'Australia/Darwin Australia/Adelaide',
  'AEST AEDT': 'Australia/Brisbane Australia/Sydney Australia/Hobart',
  ChST: 'Pacific/Guam',
  'NZST NZDT': 'Pacific/Auckland',
};

/** The letters that browsers know in English: the British ones for Europe, the American ones for America. */
function lettersOfBrowser({ timeZoneId: timeZone, epochMilliseconds }: Temporal.ZonedDateTime): string | undefined {
  return ['en-GB', 'en-US']
    .map((language) => new Intl.DateTimeFormat(language, { timeZone, timeZoneName: 'short' }))
    .map((format) => format.formatToParts(epochMilliseconds).find(({ type }) => type === 'timeZoneName')?.value ?? '')
    .find((name) => /^[A-Z]+$/.test(name));
}

/** "EST", or "+0545" where the time-zone database has no letters. */
export function zoneAbbreviation(moment: Temporal.ZonedDateTime): string {
  const names = Object.keys(letters).find((key) =>
    letters[key]!.split(' ').some((zone) => isSameZone(zone, moment.timeZoneId)),
  );
  if (!names) return lettersOfBrowser(moment) ?? moment.offset.replace(/:00$/, '').replace(':', '');
  const [standard, summer] = names.split(' ');
  const offsets = [1, 7].map((month) => moment.with({ month, day: 1 }).offsetNanoseconds);
  return (summer && moment.offsetNanoseconds > Math.min(...offsets) ? summer : standard)!;
}
