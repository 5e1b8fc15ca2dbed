import { places } from '../seeds/places.ts';
import outlines from './maps-outlines.json' with { type: 'json' };

type Position = [longitude: number, latitude: number];

/**
 * Decodes a line of coordinates. They are in tenths of a degree, each relative to the one before, with five bits in a
 * character.
 */
function decode(line: string): Position[] {
  const steps: number[] = [];
  let [value, shift] = [0, 0];
  for (const character of line) {
    const bits = character.charCodeAt(0) - 63;
    value |= (bits & 31) << shift;
    shift += 5;
    if (bits >= 32) continue;
    steps.push(value & 1 ? ~(value >> 1) : value >> 1);
    [value, shift] = [0, 0];
  }
  let [x, y] = [0, 0];
  const positions: Position[] = [];
  for (let at = 0; at < steps.length; at += 2) {
    x += steps[at]!;
    y += steps[at + 1]!;
    positions.push([x / 10, y / 10]);
  }
  return positions;
}

const feature = (kind: string, type: string, coordinates: unknown, name?: string): object => ({
  type: 'Feature',
  properties: { kind, name },
  geometry: { type, coordinates },
});

/** The plain map as GeoJSON: coasts and borders of Natural Earth (public domain), and the known places. */
export const plainMap = {
  type: 'FeatureCollection',
  features: [
    ...outlines.land.map((line) => feature('land', 'Polygon', [decode(line)])),
    ...outlines.lakes.map((line) => feature('lake', 'Polygon', [decode(line)])),
    ...outlines.borders.map((line) => feature('border', 'LineString', decode(line))),
    ...places.map(({ name, longitude, latitude }) => feature('place', 'Point', [longitude, latitude], name)),
  ],
};
