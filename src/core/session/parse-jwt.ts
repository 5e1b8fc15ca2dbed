/** The payload of a JSON Web Token. It does not check the signature: the services that receive the token do. */
export function parseJwt<T extends object = Record<string, unknown>>(token: string): T {
  const payload = (token.split('.')[1] ?? '').replaceAll('-', '+').replaceAll('_', '/');
  const bytes = Uint8Array.from(atob(payload), (character) => character.charCodeAt(0));
  return JSON.parse(new TextDecoder().decode(bytes)) as T;
}
