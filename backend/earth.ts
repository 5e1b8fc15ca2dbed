import type { GeoLocation } from '../src/core/records/users.ts';

type Point = Pick<GeoLocation, 'latitude' | 'longitude'>;

const radiusInMiles = 3958.8;
export const kilometresInMile = 1.609344;

/** Along the surface. */
export function distanceInMiles(a: Point, b: Point): number {
  const radians = (degrees: number): number => (degrees * Math.PI) / 180;
  const half = (x: number, y: number): number => Math.sin(radians(y - x) / 2) ** 2;
  const latitudes = Math.cos(radians(a.latitude)) * Math.cos(radians(b.latitude));
  const chord = half(a.latitude, b.latitude) + latitudes * half(a.longitude, b.longitude);
  return 2 * radiusInMiles * Math.asin(Math.sqrt(chord));
}

/** The nearest of some points first. */
export function nearestFirst<T extends Point>(points: readonly T[], to: Point): T[] {
  return points.toSorted((a, b) => distanceInMiles(a, to) - distanceInMiles(b, to));
}
