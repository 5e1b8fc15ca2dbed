/*
 * Serves short static texts, each at its own path and in the common page layout. The table below
 * is the single source: a new entry becomes a new route without further code.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { sheet } from './layout.ts';

/**
 * The key is the path without its leading slash, and may itself contain slashes. The first text is
 * the title, the rest become paragraphs.
 */
const pages: Record<string, [title: string, ...paragraphs: string[]]> = {
  'terms-of-use': [
    'Terms of Use',
    'Orvanta is for the staff and the partners of the organizations that have been invited to it.',
    'Keep your sign-in to yourself, and enter only data of patients that the service needs.',
  ],
  'valdren-website-privacy-policy': [
    'Privacy Policy',
    'This site keeps no data about its visitors beyond what a signed-in user enters.',
    'What the application itself keeps stands in its privacy notice, on the help page.',
  ],
  'corporate/digital-services-act': [
    'Digital Services Act',
    'Authorities and users reach the point of contact by e-mail: support@orvanta.example.',
  ],
  'online-services': [
    'Online Services',
    'This page stands for the online services of the maker, where customers find their equipment and its documents.',
  ],
};

/** Plain pages to which the application links. */
export function plainPages(): Hono {
  const app = new Hono();
  for (const [path, [title, ...paragraphs]] of Object.entries(pages)) {
    // Built once per page when the app is created, since the texts do not depend on the request.
    const content = html`<h1>${title}</h1>
      ${paragraphs.map((text) => html`<p>${text}</p>`)}`;
    app.get(`/${path}`, (c) => c.html(sheet(title, content)));
  }
  return app;
}
