import { declareTokens } from '../../foundation/tokens';

declareTokens('empty-state', {
  'icon-size': [4, 4, 5, 6],
  'text-width': [24, 27.5, 31, 37.5],
  'text-max-width': ['calc(100% - 4rem)'],
  margin: [1, 1, 1.25, 1.5],
  thickness: [0.125],
  'left-margin': [0.5, 0.5, 0.75, 1],
});
