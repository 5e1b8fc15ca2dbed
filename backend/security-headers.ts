/**
 * What every answer of the site says to the browser beside the file itself. A deployment sends the same; where its
 * record of settings names other hosts than its own, they belong into the policy as well: the identity provider,
 * telemetry and push messages into `connect-src`, the maps there and into `img-src` and `font-src`, a guidance script into
 * `script-src`.
 */
export const securityHeaders: Readonly<Record<string, string>> = {
  'content-security-policy': [
    "default-src 'self'",
    // Angular adds the styles of components to the page.
    "style-src 'self' 'unsafe-inline'",
    "img-src 'self' data: blob:",
    // The map creates the script of its worker itself.
    "worker-src 'self' blob:",
    "connect-src 'self' data: blob:",
    "object-src 'none'",
    "base-uri 'self'",
    "form-action 'self'",
    // The application shows its own manuals in a frame.
    "frame-ancestors 'self'",
  ].join('; '),
  'x-content-type-options': 'nosniff',
  // Addresses contain the ids of requests and people: do not tell them to other sites.
  'referrer-policy': 'same-origin',
  'x-frame-options': 'SAMEORIGIN',
};
