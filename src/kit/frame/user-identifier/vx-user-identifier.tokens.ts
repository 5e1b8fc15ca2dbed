import { declareTokens } from '../../foundation/tokens';

declareTokens('user-identifier', {
  'circle-dimension': [2, 2, 2.5, 3],
  'image-circle': [2, 2.5, 3, 3.5],
  'max-width': [10, 11.5, 13, 16],
  height: [1, 1.25, 1.5, 1.75],
  'margin-left': [0.5, 0.5, 0.75, 0.75],
  margin: [0, 0.25, 0.25, 0.25],
});
