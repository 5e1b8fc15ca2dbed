import { declareTokens } from '../../foundation/tokens';

declareTokens('toggle', {
  width: [2.5, 3, 3.5, 4.5],
  height: [1.25, 1.75, 2, 2.25],
  'border-radius': [0.625, 0.875, 1, 1.125],
  'border-width': [0.125],
  margin: ['0 .5rem 0 0', '0 .5rem 0 0', '0 .75rem 0 0', '0 1rem 0 0'],
  'circle-dimension': [0.875, 1.25, 1.5, 1.75],
  'circle-top': [0.0625, 0.125, 0.125, 0.125],
  'circle-left': [0.0625, 0.125, 0.125, 0.125],
  'active-left': [1.25, 1.375, 1.625, 2.375],
  'line-height': [1.25, 1.75, 2, 2.25],
  'label-line-height': [1.25, 1.75, 2, 2.25],
  'label-padding': [0],
});
