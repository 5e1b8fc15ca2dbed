import { buildRail } from './time-zone-rail';

describe('the hours of another zone', () => {
  afterEach(() => void vi.restoreAllMocks());

  it.each([
    ['Europe/Berlin', '2026-01-15', 'Europe/Berlin', 'CET', '15', 0, '12:00 am'],
    ['Europe/Berlin', '2026-07-15', 'America/New_York', 'EDT', '14', 0, '06:00 pm'],
    ['Europe/Berlin', '2026-07-15', 'Asia/Kathmandu', '+0545', '15', 15, '04:00 am'],
    ['Asia/Kolkata', '2026-01-15', 'Asia/Karachi', 'PKT', '14', 30, '12:00 am'],
    ['Asia/Kolkata', '2026-01-15', 'Asia/Kolkata', 'IST', '15', 0, '12:00 am'],
    ['Europe/Berlin', '2026-07-15', 'Europe/Madrid', 'CEST', '15', 0, '12:00 am'],
    ['UTC', '2026-01-15', 'UTC', 'UTC', '15', 0, '12:00 am'],
    ['UTC', '2026-01-15', 'America/Sao_Paulo', '-03', '14', 0, '09:00 pm'],
    ['UTC', '2026-01-15', 'Australia/Sydney', 'AEDT', '15', 0, '11:00 am'],
  ])('from %s on %s, those of %s', (device, day, zone, timezone, date, lead, first) => {
    vi.spyOn(Temporal.Now, 'timeZoneId').mockReturnValue(device);
    const rail = buildRail(zone, Temporal.PlainDate.from(day));
    expect(rail).toMatchObject({ timezone, date, lead });
    expect([rail.timeRange.length, rail.timeRange[0]]).toEqual([24, first]);
  });

  it.each([
    ['UTC', 'America/New_York', '2026-11-01', 5, ['01:00 am', '01:00 am EST', '02:00 am']],
    ['Europe/Berlin', 'Europe/Berlin', '2026-03-29', 1, ['01:00 am', '–', '03:00 am']],
  ])('from %s, those of %s, never stand twice alike', (device, zone, day, from, hours) => {
    vi.spyOn(Temporal.Now, 'timeZoneId').mockReturnValue(device);
    const { timeRange } = buildRail(zone, Temporal.PlainDate.from(day));
    expect([timeRange.slice(from, from + 3), new Set(timeRange).size]).toEqual([hours, 24]);
  });

  it('are those of the other days in a week that begins with a change of the clocks', () => {
    vi.spyOn(Temporal.Now, 'timeZoneId').mockReturnValue('Europe/Berlin');
    const { date, timeRange } = buildRail('Europe/Berlin', Temporal.PlainDate.from('2026-03-29'), 7);
    expect([date, ...timeRange.slice(1, 4)]).toEqual(['29', '01:00 am', '02:00 am', '03:00 am']);
  });

  it('follow a change of the clocks in the middle of the day', () => {
    vi.spyOn(Temporal.Now, 'timeZoneId').mockReturnValue('UTC');
    // New York goes to summer time at 7 o'clock UTC.
    const { timeRange } = buildRail('America/New_York', Temporal.PlainDate.from('2026-03-08'));
    expect(timeRange.slice(5, 9)).toEqual(['12:00 am', '01:00 am', '03:00 am', '04:00 am']);
  });
});
