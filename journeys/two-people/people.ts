import type { Work } from './work.ts';

export const people: readonly Work[] = [];
