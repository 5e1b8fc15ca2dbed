import { declareTokens } from '../tokens';

declareTokens('checkbox', {
  'inner-width': [1, 1.25, 1.5, 1.625],
  'inner-height': [1, 1.25, 1.5, 1.625],
  'outer-width': [1.5, 2, 2.5, 2.75],
  'outer-height': [1.5, 2, 2.5, 2.75],
  'border-width': [0.125, 0.125, 0.125, 0.1875],
  'label-line-height': [1.25, 1.5, 1.75, 2],
  'label-width': [2, 2.5, 3, 3.25],
  'margin-around-checkbox': [
    '.125rem .5rem .125rem 0',
    '.125rem .75rem .125rem 0',
    '.125rem 1rem .125rem 0',
    '.1875rem 1.125rem .1875rem 0',
  ],
  'outline-offset': [0.125, 0.125, 0.125, 0.125],
});
