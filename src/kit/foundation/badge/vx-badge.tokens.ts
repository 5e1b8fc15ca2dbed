import { declareTokens } from '../tokens';

declareTokens('badge', {
  height: [1, 1, 1.25, 1.5],
  'min-width': [1, 1, 1.25, 1.5],
  'max-width': [4, 4, 5, 5],
  'font-size': [0.625, 0.625, 0.6875, 0.75],
  'no-label-size': [0.5, 0.5, 0.75, 0.75],
  'icon-font-size': [1, 1, 1.25, 1.5],
});
