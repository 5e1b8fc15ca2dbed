/** The payload of a JSON Web Token. The signature is not checked: that is for whoever the token is shown to. */
export function parseJwt<T extends object = Record<string, unknown>>(token: string): T {
  const payload = (token.split('.')[1] ?? '').replaceAll('-', '+').replaceAll('_', '/');
  const bytes = Uint8Array.from(atob(payload), (character) => character.charCodeAt(0));
  return JSON.parse(new TextDecoder().decode(bytes)) as T;
}
