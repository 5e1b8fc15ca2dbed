/** India's zone has two names; maps and some browsers say "Asia/Kolkata", the services keep "Asia/Calcutta". */
export function storedZone(zone: string): string {
  return zone === 'Asia/Kolkata' ? 'Asia/Calcutta' : zone;
}

/** The zone of this device, by the name that the services keep. */
export function deviceZone(): string {
  return storedZone(Temporal.Now.timeZoneId());
}

/**
 * Whether two names mean the same zone. Some zones have an old and a new name, and browsers differ in which one they
 * use.
 */
export function isSameZone(one: string, other: string): boolean {
  if (one === other) return true;
  try {
    return new Temporal.ZonedDateTime(0n, one).equals(new Temporal.ZonedDateTime(0n, other));
  } catch {
    return false;
  }
}
