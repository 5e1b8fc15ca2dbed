import { randomUUID } from 'node:crypto';
import type { Call } from './endpoint.ts';
import type { Collection, Store } from './store.ts';

interface AuditEntry {
  id: string;
  time: string;
  user: string;
  role: string;
  activity: string;
  record: string;
}

export function auditLogOf(store: Store): Collection<AuditEntry> {
  return store.collection('audit-log');
}

/** Keeps who did what in the working organization: `audit(call, 'Order form deleted', form.name)`. */
export function audit({ store, caller }: Pick<Call, 'store' | 'caller'>, activity: string, record: string): void {
  const id = randomUUID();
  const time = new Date().toISOString();
  auditLogOf(store).put(caller.organization, id, { id, time, user: caller.id, role: caller.role, activity, record });
}
