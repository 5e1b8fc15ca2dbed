/*
 * Serves address search, reverse lookup, time zones and a plain GeoJSON map as a small Hono app.
 * Coordinates from a query go through one range check before they reach the distance or zone
 * functions. A zone's record is computed from the offsets that Intl reports, not from a table. The
 * token check must be registered before the routes it guards, because Hono runs handlers in the
 * order of registration.
 */
import zoneAt from '@photostructure/tz-lookup';
import { type Context, Hono, type MiddlewareHandler } from 'hono';
import { distanceInMiles, kilometresInMile, nearestFirst } from '../earth.ts';
import { Failure, type Services } from '../endpoint.ts';
import { mapAudience } from '../families/map-token.ts';
import { found } from '../lists.ts';
import { type Place, places } from '../seeds/places.ts';
import { plainMap } from './maps-outlines.ts';

interface Point {
  latitude: number;
  longitude: number;
}

/** The IANA name of the time zone at a place. */
export function zoneOf({ latitude, longitude }: Point): string {
  return zoneAt(latitude, longitude);
}

/**
 * An empty or missing part becomes NaN, because `Number('')` would be 0 and pass for a real
 * coordinate.
 */
function point(latitude: string | undefined, longitude: string | undefined): Point {
  const [lat, lon] = [Number(latitude || NaN), Number(longitude || NaN)];
  // The comparison is negated as a whole so that NaN, for which both tests are false, is refused
  // too.
  if (!(Math.abs(lat) <= 90 && Math.abs(lon) <= 180)) throw new Failure(400, 'The coordinates are not valid');
  return { latitude: lat, longitude: lon };
}

function pointIn(c: Context): Point {
  const [latitude, longitude] = (c.req.query('query') ?? '').split(',');
  return point(latitude, longitude);
}

/** "+05:30:00" without the plus, "-08:00:00". */
function clock(minutes: number): string {
  // For 330 minutes, 330 / 60 is 5.5 and rounds down to "05", and the remainder gives "30". The
  // sign is put in front separately, so that rounding down works on positive numbers.
  const two = (value: number): string => String(Math.floor(value)).padStart(2, '0');
  return `${minutes < 0 ? '-' : ''}${two(Math.abs(minutes) / 60)}:${two(Math.abs(minutes) % 60)}:00`;
}

/**
 * Intl writes the offset as "GMT+05:30", which gives 330. For a zone at zero it writes just "GMT";
 * then nothing matches and the result is 0.
 */
function offsetInMinutes(zone: string, moment: Date): number {
  const parts = new Intl.DateTimeFormat('en', { timeZone: zone, timeZoneName: 'longOffset' }).formatToParts(moment);
  const text = parts.find(({ type }) => type === 'timeZoneName')?.value ?? '';
  const [, sign, hours, minutes] = /([+-])(\d\d):(\d\d)/.exec(text) ?? [];
  return (sign === '-' ? -1 : 1) * (Number(hours ?? 0) * 60 + Number(minutes ?? 0));
}

function zoneRecord(id: string, now = new Date()): object {
  // Compares mid-January with mid-July and takes the smaller offset as standard time, which works
  // in both hemispheres. New York has -300 and -240, so January wins; Sydney has 660 and 600, so
  // July wins.
  const halves = [0, 6].map((month) => new Date(Date.UTC(now.getUTCFullYear(), month, 15)));
  const [standard, moment] = halves
    .map((half) => [offsetInMinutes(id, half), half] as const)
    .sort(([a], [b]) => a - b)[0]!;
  // The name is taken at the chosen moment, since at another time of year it could be the name of
  // summer time.
  const name = new Intl.DateTimeFormat('en-US', { timeZone: id, timeZoneName: 'long' })
    .formatToParts(moment)
    .find(({ type }) => type === 'timeZoneName')?.value;
  return {
    Id: id,
    Names: { Standard: name ?? id },
    ReferenceTime: {
      StandardOffset: clock(standard),
      DaylightSavings: clock(offsetInMinutes(id, now) - standard),
    },
  };
}

const address = (place: Place): object => ({ freeformAddress: place.address });

/**
 * A map service that knows the seeded places, and the time zones of the whole world. It answers whoever has a token of
 * the backend.
 */
export function maps({ signer }: Services): Hono {
  const app = new Hono();
  const refuseStrangers: MiddlewareHandler = async (c, next) => {
    const [, token = ''] = /^Bearer (.+)$/.exec(c.req.header('authorization') ?? '') ?? [];
    if (!(await signer.verify(token, { audience: mapAudience }))) throw new Failure(401, 'The map token is not valid');
    await next();
  };
  // `/plain.json` is outside these patterns and is answered without a token.
  for (const operations of ['/search/*', '/timezone/*']) app.use(operations, refuseStrangers);
  app.get('/search/address/json', (c) => {
    const { query, lat, lon } = c.req.query();
    const matches = places.filter((place) => found(query, place.name, place.address));
    const results = (lat && lon ? nearestFirst(matches, point(lat, lon)) : matches).map((place) => ({
      id: `place-${places.indexOf(place) + 1}`,
      poi: { name: place.name },
      address: address(place),
      position: { lat: place.latitude, lon: place.longitude },
    }));
    return c.json({ results });
  });
  app.get('/search/address/reverse/json', (c) => {
    const here = pointIn(c);
    const nearest = nearestFirst(places, here)[0]!;
    // The nearest place counts only within 50 kilometres; beyond that the list of addresses is
    // empty.
    const isNear = distanceInMiles(nearest, here) * kilometresInMile <= 50;
    return c.json({ addresses: isNear ? [{ address: address(nearest) }] : [] });
  });
  app.get('/timezone/byCoordinates/json', (c) => {
    return c.json({ TimeZones: [zoneRecord(zoneOf(pointIn(c)))] });
  });
  app.get('/plain.json', (c) => c.json(plainMap));
  return app;
}
