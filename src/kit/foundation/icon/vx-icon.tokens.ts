import { addGlobalRule, declareTokens } from '../tokens';

declareTokens('icon', {
  'font-size-xs': [1, 1, 1.5, 2],
  'font-size-s': [1.5, 1.5, 2, 2.5],
  'font-size-m': [2, 2, 2.5, 3],
  'font-size-l': [3, 3, 3.5, 4],
  'size-xs': [1, 2.5, 3, 4],
  'size-s': [1.5, 2.5, 3, 4],
  'size-m': [2, 2.5, 3, 4],
  'size-l': [3, 3, 3.5, 4],
  'active-padding-size-xs': [0.125, 0.75, 0.75, 1],
  'active-padding-size-s': [0.125, 0.5, 0.5, 0.75],
  'active-padding-size-m': [0.125, 0.25, 0.25, 0.5],
  'active-padding-size-l': [0, 0, 0, 0],
  'border-radius': [0.125, 0.125, 0.125, 0.125],
  'badge-left': ['calc(100% - .25rem)', 'calc(100% - .25rem)', 'calc(100% - .375rem)', 'calc(100% - .375rem)'],
  'badge-bottom': ['calc(100% - .25rem)', 'calc(100% - .25rem)', 'calc(100% - .375rem)', 'calc(100% - .375rem)'],
});

// Outlines around boxes and glyphs, to compare pictures of a page by eye.
const outlined = 'vx-page:is([vx-debug-outlines], [vx-vrt-mode])';
addGlobalRule(`${outlined} { --vx-icon-outline: 1px solid }`);
addGlobalRule(`${outlined} [vx-scale="s"], vx-page[vx-vrt-mode][vx-scale="s"] { --vx-icon-outline: none }`);
