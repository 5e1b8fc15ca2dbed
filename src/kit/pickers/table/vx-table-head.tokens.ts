import { declareTokens } from '../../foundation/tokens';

declareTokens('table-head', {
  'line-height': [2, 2.5, 3, 4],
  'header-wrapper-height': [2, 2.5, 3, 4],
  'condensed-wrapper-height': [2, 2.5, 3, 4],
  'wrapper-margin': ['.5rem .75rem', '.5rem .75rem', '.5rem 1rem', '.5rem 1.25rem'],
  'condensed-wrapper-margin': ['.25rem .75rem', '.25rem .75rem', '.25rem 1rem', '.25rem 1.25rem'],
  'mobile-wrapper-margin': ['.5rem', '.5rem', '.5rem .75rem', '.5rem 1rem'],
  edge: [1, 1, 1, 1.25],
  'sort-icon-margin': ['0', '.3rem 0', '.25rem 0', '.5rem 0'],
  'icon-min-width': [3.5, 4, 5, 6],
  'padding-left': [2.5, 3, 3.5, 4.5],
  'checkbox-margin-top': [0.2, 0.1875, 0.2, 0.2],
});
