/*
 * Renders the sign-in page, where a person is picked from a list, and the page that confirms a
 * stronger sign-in. The records in the store are gathered by person, then grouped by role and
 * organization into cards, each of which is a submit button carrying the person's id. The script
 * filters these cards by the lower-case text in their `data-text`, so the markup, the class names
 * and the script have to change together. Both forms post `user` or `cancel` back to the address
 * of the page.
 */
import { html } from 'hono/html';
import type { UserRole } from '../../src/core/records/users.ts';
import { nameOf, organizationsOf, recordsOfPerson, type StoredUser, usersOf } from '../families/users/people.ts';
import { mainPeople } from '../seeds/people.ts';
import type { Store } from '../store.ts';
import { type Markup, sheet } from './layout.ts';

/**
 * Gives the sections and their order. The role of a person's first record decides the section, and
 * a role that is not listed here gets none.
 */
const roles: [UserRole, string][] = [
  ['Administrator', 'Administrators'],
  ['SupportAdmin', 'Support administrators'],
  ['Requester', 'Requesters'],
  ['HealthSpecialist', 'Health specialists'],
];

/**
 * A card without notes hides the empty line and lets the name span both rows. The classes `one`
 * and `two` make small organizations share a row on wide screens, while others take the full
 * width.
 */
const style = `
  .tools { position: sticky; top: 0; z-index: 1; display: flex; gap: .75rem; margin-top: 1.25rem; padding: .75rem 0; background: #fff; }
  .tools input { flex: 1; min-width: 0; min-height: 2.75rem; padding: .5rem .875rem; border: 0; border-bottom: .0625rem solid rgba(10, 46, 92, .56); border-radius: .375rem .375rem 0 0; background: var(--tint); }
  .tools input::placeholder { color: #5f7186; }
  .people { display: grid; grid-template-columns: repeat(auto-fill, minmax(min(100%, 16.5rem), 1fr)); gap: .5rem; margin: 0; padding: 0; list-style: none; }
  .person { display: grid; grid-template-columns: 2.5rem 1fr; align-items: center; align-content: center; gap: 0 .75rem; width: 100%; height: 100%; min-height: 3.5rem; padding: .5rem .75rem; border: 0; border-radius: .5rem; background: #fff; box-shadow: inset 0 0 0 .0625rem var(--line); text-align: left; cursor: pointer; transition: background .1s; }
  .person:hover { background: #e3effb; }
  .person .mark { grid-row: span 2; display: grid; place-items: center; width: 2.5rem; height: 2.5rem; border-radius: 50%; background: #e3effb; color: #0b3d7c; font-size: .875rem; font-weight: 700; }
  .person:hover .mark { background: #fff; }
  .person .name { font-weight: 700; line-height: 1.25; }
  .person .notes { font-size: .8125rem; line-height: 1.3; color: var(--soft); }
  .person .notes:empty { display: none; } .person:not(:has(.notes:not(:empty))) .name { grid-row: span 2; }
  details { margin-top: .75rem; } summary { width: fit-content; padding: .25rem 0; color: var(--accent); cursor: pointer; }
  details .people { margin-top: .5rem; }
  .ask { display: flex; flex-wrap: wrap; gap: .75rem; margin-top: 1.5rem; }
  [hidden] { display: none !important; }
  .groups { display: grid; grid-template-columns: repeat(auto-fill, minmax(min(100%, 16.5rem), 1fr)); gap: 0 .5rem; }
  .groups > div { grid-column: 1 / -1; }
  @media (min-width: 45rem) { .groups > .one { grid-column: span 1; } .groups > .two { grid-column: span 2; } }
`;

/** Search and arrow keys for the list of people. Without scripts the page still works. */
const script = `
  const search = document.querySelector('#search');
  const people = [...document.querySelectorAll('.person')];
  const shown = () => people.filter((each) => each.checkVisibility());
  const groups = [...document.querySelectorAll('section, .groups > div, details')].reverse();
  const folds = new Map([...document.querySelectorAll('details')].map((each) => [each, each.open]));
  function filter() {
    const words = search.value.toLowerCase().split(/\\s+/).filter(Boolean);
    for (const each of people) each.parentElement.hidden = !words.every((word) => each.dataset.text.includes(word));
    for (const group of groups) group.hidden = !group.querySelector('li:not([hidden])');
    for (const [each, open] of folds) each.open = words.length > 0 || open;
    document.querySelector('#nobody').hidden = people.some((each) => !each.parentElement.hidden);
  }
  search.addEventListener('input', filter);
  filter();
  document.addEventListener('keydown', (event) => {
    const list = shown();
    const at = list.indexOf(document.activeElement);
    if (event.key === 'Enter' && event.target === search) {
      event.preventDefault();
      if (search.value.trim()) list[0]?.click();
    } else if (event.key === 'ArrowDown' || (event.key === 'ArrowRight' && at >= 0)) {
      event.preventDefault();
      list[Math.min(at + 1, list.length - 1)]?.focus();
    } else if (event.key === 'ArrowUp' || (event.key === 'ArrowLeft' && at >= 0)) {
      event.preventDefault();
      (at > 0 ? list[at - 1] : search).focus();
    }
  });
`;

/**
 * Builds the small line under a name from the person's records. The first record is the home one
 * and supplies status, terms and sign-in; the others only tell where else the person belongs.
 */
function notesOn(store: Store, [home, ...others]: StoredUser[]): string {
  if (!home) return '';
  // A setting can also come from the organization, which switches it on per role. A missing
  // organization, flag or role counts as off.
  const byRole = (flag: 'customMfaSettings' | 'zidmfaSettings'): boolean =>
    organizationsOf(store).get('', home.vendorName)?.[flag]?.[home.role] === true;
  // Facts that do not apply are empty strings and drop out before joining, so an active user with
  // nothing special gets an empty line. Up to two further organizations are named, with the role
  // if it differs from the home role; three give "also in 3 other organizations".
  return [
    home.invitedStatus === 'Active' ? '' : home.invitedStatus.toLowerCase(),
    home.isDataPrivacyTermsAccepted ? '' : 'terms not accepted',
    home.isCustomMfaEnabled || byRole('customMfaSettings') ? 'one-time password' : '',
    home.isZIDMFAEnabled || byRole('zidmfaSettings') ? 'stronger sign-in' : '',
    others.length > 2
      ? `also in ${others.length} other organizations`
      : others
          .map((user) => `also ${user.role === home.role ? 'in' : `${user.role} of`} ${user.vendorName}`)
          .join(', '),
  ]
    .filter(Boolean)
    .join(' · ');
}

/**
 * Expects at least one record, the home record first, as `notesOn` does.
 */
function person(store: Store, records: StoredUser[]): Markup {
  const user = records[0]!;
  const name = nameOf(user);
  const notes = notesOn(store, records);
  const initials = `${user.firstName.charAt(0)}${user.lastName.charAt(0)}`;
  // `data-text` also holds the names of all the person's organizations, so a search for one of
  // them finds people whose home is elsewhere. It is in lower case because the script lowers the
  // typed words before comparing. The span for the notes must stay free of spaces around its
  // value, or the `:empty` rules in the style would no longer match.
  return html`<li>
    <button
      class="person"
      name="user"
      value="${user.id}"
      data-text="${[name, user.id, user.role, notes, ...records.map((each) => each.vendorName)].join(' ').toLowerCase()}"
    >
      <span class="mark" aria-hidden="true">${initials}</span>
      <span class="name">${name}</span>
      <span class="notes">${notes}</span>
    </button>
  </li>`;
}

export function peoplePage(store: Store): Markup {
  // Somebody who belongs to several organizations has several records with the same id; the set
  // makes one card of them.
  const ids = new Set(
    usersOf(store)
      .all()
      .map((user) => user.id),
  );
  // The position in `mainPeople` is the rank: the first id has 0.
  const rank = new Map(mainPeople.map((id, i) => [id, i]));
  // People without a rank count as 1000 and come after the main ones. The sort is stable, so they
  // keep the order in which the store gave them.
  const everybody = [...ids]
    .map((id) => recordsOfPerson(store, id))
    .sort((a, b) => (rank.get(a[0]!.id) ?? 1000) - (rank.get(b[0]!.id) ?? 1000));

  const group = (people: StoredUser[][]): Markup =>
    html`<ul class="people">
      ${people.map((records) => person(store, records))}
    </ul>`;
  const sections = roles.map(([role, title]) => {
    // Filtering keeps the order by rank, on which the grouping below relies.
    const ofRole = everybody.filter(([home]) => home?.role === role);
    if (!ofRole.length) return '';
    // The map keeps the order in which keys first appear, so the organization of the highest
    // ranked person comes first.
    const organizations = Map.groupBy(ofRole, ([home]) => home!.vendorName);
    // The main people of an organization are shown at once and the others fold into `details`,
    // which the script opens during a search. The width class follows the number of people: 1
    // gives "one", 2 gives "two", and from 3 on the lookup finds nothing and the block fills the
    // row.
    return html`<section aria-label="${title}">
      <h2>${title}</h2>
      <div class="groups">
        ${[...organizations].map(([organization, people]) => {
          const main = people.filter(([home]) => rank.has(home!.id));
          const others = people.filter(([home]) => !rank.has(home!.id));
          const width = ['', 'one', 'two'][people.length] ?? '';
          return html`<div class="${width}">
            <h3>${organization}</h3>
            ${main.length ? group(main) : ''}
            ${
              others.length
                ? html`<details>
                    <summary>${others.length} more</summary>
                    ${group(others)}
                  </details>`
                : ''
            }
          </div>`;
        })}
      </div>
    </section>`;
  });

  // Cancel is the first submit button of the form, so the browser would choose it when Enter is
  // pressed in the search field. The script prevents that and clicks the first person shown
  // instead, provided something has been typed. The line `nobody` starts hidden and is switched by
  // the filter.
  return sheet(
    'Sign in to Orvanta',
    html`<h1>Who are you today?</h1>
      <p class="soft">Pick a person to sign in. No password is needed on this machine.</p>
      <form method="post">
        <div class="tools">
          <input
            id="search"
            type="search"
            placeholder="Name, role or organization"
            aria-label="Search by name, role or organization"
            autocomplete="off"
            autofocus
          />
          <button class="plain" name="cancel" value="true">Cancel</button>
        </div>
        ${sections}
        <p id="nobody" class="soft" role="status" hidden>Nobody is found.</p>
      </form>`,
    { style, script },
  );
}

/** For the stronger sign-in: the signed-in person confirms it. */
export function confirmationPage(user: StoredUser): Markup {
  // Uses the same field names as the list of people, so both forms send the same kind of answer.
  // Here the id is fixed to the given user.
  return sheet(
    'Confirm your sign-in',
    html`<h1>Is it you, ${nameOf(user)}?</h1>
      <p class="soft">
        Your organization asks for a stronger sign-in. Confirming it here stands for the second factor.
      </p>
      <form method="post" class="ask">
        <button class="primary" name="user" value="${user.id}" autofocus>Yes, it is me</button>
        <button class="plain" name="cancel" value="true">Cancel</button>
      </form>`,
    { style },
  );
}
