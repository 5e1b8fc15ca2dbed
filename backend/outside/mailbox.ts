import { randomUUID } from 'node:crypto';
import { type Context, Hono } from 'hono';
import { html } from 'hono/html';
import type { PushMessagePayload } from '../../src/core/records/notifications.ts';
import { originOf } from '../access.ts';
import type { Services } from '../endpoint.ts';
import { bodyOf, membersOf, textOf } from '../input.ts';
import type { Collection, Store } from '../store.ts';
import { sheet } from './layout.ts';
import { push } from './push.ts';

/** E-mails, SMS and push messages end here instead of leaving the machine. */
interface MailboxMessage {
  id: string;
  to: string;
  channel: 'email' | 'sms' | 'push';
  subject: string;
  text: string;
  sentAt: string;
}

function mailboxOf(store: Store): Collection<MailboxMessage> {
  return store.collection('mailbox');
}

let sent = 0;

export function deliver(store: Store, message: Omit<MailboxMessage, 'id' | 'sentAt'>): void {
  const sentAt = new Date().toISOString();
  // The ids increase even within a millisecond, so the newest message is always the last.
  const id = `${sentAt} ${String(++sent).padStart(9, '0')}`;
  mailboxOf(store).put('', id, { ...message, id, sentAt });
}

/**
 * A placeholder for the application's address, for messages such as the seeded ones that are written before it is
 * known.
 */
export const applicationAddress = '{application}';

function messagesTo(store: Store, origin: string, address = ''): Omit<MailboxMessage, 'id'>[] {
  const wanted = address.trim().toLowerCase();
  return mailboxOf(store)
    .all('')
    .filter(({ to }) => !wanted || to.toLowerCase() === wanted)
    .reverse()
    .map(({ id: _id, text, ...message }) => ({ ...message, text: text.replaceAll(applicationAddress, origin) }));
}

const style = `
  form { display: flex; gap: .75rem; margin: 1.25rem 0; }
  form input { flex: 1; min-width: 0; min-height: 2.75rem; padding: .5rem .875rem; border: 0; border-bottom: .0625rem solid rgba(10, 46, 92, .56); border-radius: .375rem .375rem 0 0; background: var(--tint); }
  article { padding: 1rem 0; border-top: .0625rem solid var(--line); }
  article h2 { margin: 0; } article p { white-space: pre-line; overflow-wrap: anywhere; }
  .meta { font-size: .875rem; color: var(--soft); }
`;

/** Turns addresses in a message into links. */
function linked(text: string) {
  return text
    .split(/(https?:\/\/[^\s"<>]+)/)
    .map((piece, i) => (i % 2 ? html`<a href="${piece}">${piece}</a>` : html`${piece}`));
}

const channels = { email: 'E-mail', sms: 'SMS', push: 'Push message' };

export function mailbox(store: Store, { origins }: Pick<Services, 'origins'>): Hono {
  const app = new Hono();
  /** Links lead to the application, even if another server hands it out and leaves only the calls to this one. */
  const originIn = (c: Context): string => {
    const [main = ''] = origins();
    const here = originOf(c.req.url, origins());
    return URL.parse(here)?.port === URL.parse(main)?.port ? here : main;
  };
  app.get('/', (c) => {
    const to = c.req.query('to') ?? '';
    const messages = messagesTo(store, originIn(c), to).slice(0, 200);
    return c.html(
      sheet(
        'Mailbox',
        html`<h1>Mailbox</h1>
          <p class="soft">Every e-mail, SMS and push message that Orvanta has sent, the newest first.</p>
          <form>
            <input
              type="search"
              name="to"
              value="${to}"
              placeholder="E-mail address or number"
              aria-label="Recipient"
            />
            <button class="primary">Show</button>
          </form>
          ${messages.length ? '' : html`<p>There are no messages.</p>`}
          ${messages.map(
            ({ to, channel, subject, text, sentAt }) =>
              html`<article>
                <h2>${subject}</h2>
                <div class="meta">
                  ${channels[channel]} to ${to},
                  <time datetime="${sentAt}">${sentAt.slice(0, 16).replace('T', ' ')} UTC</time>
                </div>
                <p>${linked(text)}</p>
              </article>`,
          )}`,
        {
          style,
          script: `for (const each of document.querySelectorAll('time')) each.textContent = new Date(each.dateTime).toLocaleString()`,
        },
      ),
    );
  });
  app.get('/messages', (c) => c.json(messagesTo(store, originIn(c), c.req.query('to'))));
  app.post('/push', async (c) => {
    const sent = membersOf<{ to: string; data: PushMessagePayload }>(bodyOf(await c.req.text()));
    const to = textOf(sent.to, 'The recipient');
    const data = membersOf<PushMessagePayload>(sent.data) as Partial<PushMessagePayload>;
    const payload: PushMessagePayload = {
      twi_title: '',
      twi_body: '',
      twi_message_id: randomUUID(),
      twi_action: '',
      ...data,
    };
    push(store, to, payload);
    deliver(store, { to, channel: 'push', subject: payload.twi_title, text: payload.twi_body });
    return c.json({});
  });
  return app;
}
