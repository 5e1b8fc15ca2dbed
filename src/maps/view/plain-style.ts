import type * as Atlas from 'azure-maps-control';
import type { GeoJSON } from 'geojson';

const [water, land, line, place] = ['#dbe8f4', '#f8fafc', '#a9b8ca', '#1460b8'];

const filter = (kind: string): unknown[] => ['==', ['get', 'kind'], kind];

/** A map that needs no account: land, borders and the places that the backend knows. */
export function plainStyle(data: GeoJSON): Atlas.ServiceOptions & Atlas.StyleOptions {
  const source = 'outlines';
  const style = {
    version: 8,
    sources: { [source]: { type: 'geojson', data } },
    layers: [
      { id: 'water', type: 'background', paint: { 'background-color': water } },
      { id: 'land', source, type: 'fill', filter: filter('land'), paint: { 'fill-color': land } },
      { id: 'coast', source, type: 'line', filter: filter('land'), paint: { 'line-color': line } },
      { id: 'paper', source, type: 'fill', minzoom: 8, filter: filter('land'), paint: { 'fill-pattern': 'squares' } },
      { id: 'lakes', source, type: 'fill', filter: filter('lake'), paint: { 'fill-color': water } },
      { id: 'borders', source, type: 'line', filter: filter('border'), paint: { 'line-color': line } },
      {
        id: 'places',
        source,
        type: 'circle',
        filter: filter('place'),
        paint: { 'circle-radius': 4, 'circle-color': place, 'circle-stroke-width': 2, 'circle-stroke-color': 'white' },
      },
    ],
  };
  return {
    // The English texts are part of the control. Those of other languages would come from its maker's server.
    language: 'NGT',
    mapConfiguration: { defaultConfiguration: 'plain', configurations: [{ name: 'plain', theme: 'light', style }] },
  };
}

/** There is no data to draw within a town. Squares at least show how the map moves. */
export function squares(size = 64): ImageData {
  const image = new ImageData(size, size);
  const pixels = new Uint32Array(image.data.buffer);
  for (let at = 0; at < size; at++) pixels[at] = pixels[at * size] = 0x30caa990;
  return image;
}
