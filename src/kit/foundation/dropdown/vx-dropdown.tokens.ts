import { declareTokens } from '../tokens';

declareTokens('dropdown', {
  'overlay-height': [2.5, 3, 3.5, 4.5],
  'overlay-condensed-height': [2, 2.5, 3, 4],
  'overlay-max-height': [13.75, 16.5, 19.25, 24.75],
  'overlay-padding': [0.5, 0.5, 0.75, 0.75],
  'icon-top': [0.25, 0.5, 0.5, 0.75],
  'icon-left': [0.5, 0.5, 0.75, 0.75],
  'icon-inset': [3, 3, 4, 4.5],
});
