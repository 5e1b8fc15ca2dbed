import { declareTokens } from '../../foundation/tokens';

declareTokens('spinner', {
  'width-s': [2, 2, 2.5, 3],
  'height-s': [2, 2, 2.5, 3],
  'width-m': [3, 3, 3.5, 4],
  'height-m': [3, 3, 3.5, 4],
  'border-width': [0.25, 0.25, 0.25, 0.25],
  'label-height': [1, 1.5, 1.75, 2],
  'label-line-height': [1.125, 1.5, 1.75, 2],
  'margin-top': [0.5, 0.375, 0.5, 0.625],
});
