import { availableParallelism, totalmem } from 'node:os';

/** A container may have less than its machine. Where nothing limits it, the answer is zero or more than there is. */
const memory = Math.min(totalmem(), process.constrainedMemory() || Infinity);

/** How much can run side by side here: as much as there are processors, with 2 GB of memory for each. */
export const places = Math.max(1, Math.min(availableParallelism(), Math.round(memory / 2 ** 31)));
