import { declareTokens } from '../../foundation/tokens';

declareTokens('table-cell', {
  'line-height': [2, 2.5, 3, 4],
  'wrapper-margin': ['.5rem .75rem', '.5rem .75rem', '.5rem 1rem', '.5rem 1.25rem'],
  'condensed-wrapper-margin': ['.25rem .75rem', '.25rem .75rem', '.25rem 1rem', '.25rem 1.25rem'],
  'mobile-wrapper-margin': ['.5rem', '.5rem', '.5rem .75rem', '.5rem 1rem'],
  edge: [1, 1, 1, 1.25],
  'first-nested-padding': [3.5, 3.5, 4, 5],
  'first-nested-padding-checkbox': [4.5, 5, 6.25, 7.5],
  'nested-padding': [2.75, 2.75, 3.25, 4],
  'nested-padding-checkbox': [2.5, 2.5, 3, 4],
  inset: [2.5, 2.5, 3, 4],
  'icon-cell-min-width': [3, 4, 5, 6],
  'icon-checkbox-cell-min-width': [3.5, 4, 5, 6],
  'padding-left': [2.5, 3, 3.5, 4.5],
  'checkbox-margin-top': [0.2],
});
