/**
 * Whether the application was opened by a customer's link. Customers are not signed in, their address holds a key, and
 * they come once, perhaps on a slow connection. So these pages load nothing that only users need.
 */
export function isPublicPage(): boolean {
  return /^\/ovelapp(ointment|t)\/?$/i.test(location.pathname);
}
