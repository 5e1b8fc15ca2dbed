/**
 * Whether the application was opened by a customer's link. Nobody is signed in there, the address holds a key, and whoever
 * opens it does so once, perhaps on a slow connection: what the application brings for its users stays away.
 */
export function isPublicPage(): boolean {
  return /^\/ovelapp(ointment|t)\/?$/i.test(location.pathname);
}
