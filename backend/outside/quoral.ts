/*
 * Answers the HTTP calls of remote scanning: which equipment is covered, which slots are free, and
 * booking, listing and cancelling. Each route first turns the token into a holder with a user id
 * and an organization, and the functions for bookings work with that holder. Calls that post run
 * inside a store transaction; the two lists only read. Free slots are not stored but computed from
 * a fixed grid minus the starts already taken.
 */
import { type Context, Hono } from 'hono';
import type {
  FleetEquipment,
  QuoralAvailabilityAnswer,
  QuoralAvailabilityQuery,
} from '../../src/core/records/remote-bookings.ts';
import { requireOwn } from '../access.ts';
import { Failure, type Services } from '../endpoint.ts';
import { fleetsOf, type TokenHolder, tokenAudience } from '../families/remote-bookings/fleet.ts';
import { bodyOf, listOf, membersOf, textOf } from '../input.ts';
import type { Store } from '../store.ts';
import { book, bookings, cancel, caseTasks, readMoment, takenStarts, writeMoment } from './quoral-bookings.ts';

/**
 * In milliseconds, like the other lengths of time here.
 */
const hour = 3_600_000;
const longestWindow = 31 * 24 * hour;
const withoutOperators = ['Nepal'];

/**
 * Slots of two hours, starting at half past midnight in UTC. So in most zones one of them crosses midnight, which the
 * page must handle.
 */
function availabilities(store: Store, body: unknown): QuoralAvailabilityAnswer {
  const query = membersOf<QuoralAvailabilityQuery>(body);
  // A start in the past is moved to now, so no past slot is offered and the window is measured
  // from now.
  const from = Math.max(readMoment(query.startDate, 'The start'), Date.now());
  const to = readMoment(query.endDate, 'The end');
  if (to - from > longestWindow) throw new Failure(400, 'The time asked for is too long');
  const country = textOf(query.country, 'The country');
  if (withoutOperators.includes(country)) {
    return { availabilities: [], issues: `No operator is available in ${country}.` };
  }
  const taken = takenStarts(store);
  const slots = [];
  const grid = hour / 2;
  // Finds the first point of the grid that is not before `from`. For 00:45 the distance to 00:30
  // is an eighth of a step, which rounds up to one step and gives 02:30; 00:30 itself stays. Two
  // hours divide the day evenly, so the grid is the same on each UTC day. A slot must also end by
  // `to`.
  for (let at = Math.ceil((from - grid) / (2 * hour)) * 2 * hour + grid; at + 2 * hour <= to; at += 2 * hour) {
    // Compares in the stored form of a start, which `writeMoment` produces on both sides.
    if (taken.has(writeMoment(at))) continue;
    const [startDate, endDate] = [at, at + 2 * hour].map((moment) => writeMoment(moment).replace(' ', 'T'));
    slots.push({ startDate: startDate!, endDate: endDate! });
  }
  return { availabilities: slots, issues: '' };
}

/**
 * Starts from the caller's own fleet and keeps the systems covered for the type that were also
 * sent. Equipment that is not in the fleet is left out without an error, and a caller without a
 * fleet gets an empty list.
 */
function assetsCovered(store: Store, { organization, id }: TokenHolder, body: unknown): object {
  const { assets, type } = membersOf<{ assets: FleetEquipment[]; type: string }>(body);
  const sent = listOf(assets, 'The equipment').map((each) => membersOf<FleetEquipment>(each));
  const covered = fleetsOf(store)
    .get(organization, id)
    ?.systems.filter(({ coveredBy }) => coveredBy.some((each) => each === type))
    .map((system) => ({ materialNumber: system.ivk_number, serialNumber: system.serial_number }))
    .filter((system) =>
      sent.some((each) => each.materialNumber === system.materialNumber && each.serialNumber === system.serialNumber),
    );
  return { assetsCovered: covered ?? [] };
}

/**
 * `missing` is the value for an absent parameter. "abc", "1.5" and "-1" are refused.
 */
function numberIn(c: Context, name: string, missing: number): number {
  const value = Number(c.req.query(name) ?? missing);
  if (!Number.isInteger(value) || value < 0) throw new Failure(400, `${name} is not a whole number`);
  return value;
}

/** The remote scanning service. It accepts the tokens that the backend hands out, without "Bearer" before them. */
export function quoral(store: Store, { signer }: Services): Hono {
  const app = new Hono();

  // The whole header is taken as the token. The holder comes from its claims, so nothing in the
  // body can change whose data is used.
  async function holderOf(c: Context): Promise<TokenHolder> {
    const claims = await signer.verify(c.req.header('authorization') ?? '', { audience: tokenAudience });
    if (!claims) throw new Failure(401, 'The token of remote scanning is not valid');
    return { id: String(claims['id']), organization: String(claims['organization']) };
  }

  /** Adds a call. If it fails half-way, all its changes are undone. */
  function post(path: string, answer: (holder: TokenHolder, body: unknown) => object | void): void {
    app.post(`/x_vxqrt_csm_quoral/${path}`, async (c) => {
      const holder = await holderOf(c);
      // The body is read before the transaction begins, because the function inside it runs
      // synchronously and cannot wait.
      const body = bodyOf(await c.req.text());
      // Booking and cancelling return nothing, which becomes an empty object.
      return c.json(store.transaction(() => answer(holder, body)) ?? {});
    });
  }

  post('qk/getAssetsCovered', (holder, body) => assetsCovered(store, holder, body));
  // The holder is not needed, as the slots are the same for everyone, but the token has still been
  // checked.
  post('qk/getAvailabilities', (_, body) => availabilities(store, body));
  post('dffleetintegration/createcase', (holder, body) => book(store, holder, body));
  post('quoralslotcancellation/cancel', (holder, body) => cancel(store, holder, body));

  app.get('/now/table/x_vxqrt_csm_quoral_quoral', async (c) => {
    const holder = await holderOf(c);
    const email = c.req.query('customer_email_id');
    // The address is optional. Without it the list is still limited to the caller's bookings.
    if (email) requireOwn({ caller: holder }, email);
    const offset = numberIn(c, 'sysparm_offset', 0);
    // Offset 20 with limit 20 gives the entries 20 to 39, counted from 0; past the end the list is
    // empty.
    return c.json({ result: bookings(store, holder).slice(offset, offset + numberIn(c, 'sysparm_limit', 20)) });
  });
  app.get('/now/table/x_vxqrt_csm_quoral_vxs_core_delivery_quoral_case_task', async (c) => {
    const holder = await holderOf(c);
    // Accepts exactly one condition on `parent`; a query in another form counts as missing.
    const [, parent] = /^parent=(\w+)$/.exec(c.req.query('sysparm_query') ?? '') ?? [];
    if (!parent) throw new Failure(400, 'The booking is missing');
    return c.json({ result: caseTasks(store, holder, parent) });
  });
  return app;
}
