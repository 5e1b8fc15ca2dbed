import { declareTokens } from '../../foundation/tokens';

declareTokens('tooltip', {
  'max-content-width': [25, 29, 33.5, 42],
  'content-padding': ['.25rem .5rem', '.25rem .5rem', '.5rem .75rem', '.5rem 1rem'],
  'label-line-height': [1, 1.25, 1.5, 1.75],
  'padding-title': ['.5rem', '.5rem .5rem', '.75rem .75rem', '.75rem 1rem'],
  'title-line-height': [1, 1.25, 1.25, 2.25],
  'margin-value': [0.5, 0.5, 0.5, 0.5],
  'content-border-radius': [0.125, 0.125, 0.125, 0.125],
  'margin-top-value': ['0rem', '0rem', '0rem', '0rem'],
});
