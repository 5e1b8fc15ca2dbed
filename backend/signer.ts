import { createPrivateKey, createPublicKey, generateKeyPairSync, type JsonWebKey, randomUUID } from 'node:crypto';
import { jwtVerify, SignJWT } from 'jose';
import type { Signer } from './endpoint.ts';
import type { Store } from './store.ts';

interface StoredKey {
  id: string;
  key: JsonWebKey;
}

/**
 * Signs tokens with a key that is created at the first start. It is stored with the records, so that users stay signed
 * in after a restart.
 */
export function openSigner(store: Store): Signer {
  const keys = store.collection<StoredKey>('signing-key');
  let stored = keys.get('', 'current');
  if (!stored) {
    const { privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
    stored = { id: randomUUID(), key: privateKey.export({ format: 'jwk' }) };
    keys.put('', 'current', stored);
  }
  const { id, key } = stored;
  const privateKey = createPrivateKey({ key, format: 'jwk' });
  const publicKey = createPublicKey(privateKey);

  return {
    publicKey: { ...publicKey.export({ format: 'jwk' }), kid: id, use: 'sig', alg: 'RS256' },
    sign(claims, { audience, issuer, until }) {
      const token = new SignJWT(claims)
        .setProtectedHeader({ alg: 'RS256', typ: 'JWT', kid: id })
        .setAudience(audience)
        .setIssuedAt()
        .setExpirationTime(until);
      if (issuer) token.setIssuer(issuer);
      return token.sign(privateKey);
    },
    async verify(token, { audience, issuer }) {
      try {
        const { payload } = await jwtVerify(token, publicKey, {
          algorithms: ['RS256'],
          audience,
          requiredClaims: ['exp'],
          ...(issuer ? { issuer: [...issuer] } : {}),
        });
        return payload;
      } catch {
        return undefined;
      }
    },
  };
}
