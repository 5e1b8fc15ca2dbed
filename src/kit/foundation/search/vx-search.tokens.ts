import { declareTokens } from '../tokens';

declareTokens('search', {
  height: [2.5, 3, 3.5, 4.5],
  'list-max-height': [13.75, 16.5, 19.25, 24.75],
  'icon-margin': [0.5, 0.25, 0.25, 0.25],
  'text-inset': [2.5, 3, 3.5, 4.5],
  'row-padding': [0.5, 0.5, 0.75, 0.75],
});
