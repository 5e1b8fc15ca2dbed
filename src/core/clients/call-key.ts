/** The backend recognises a repeated call by this header, and answers it as it did the first time. */
export const keyHeader = 'idempotency-key';
