import { declareTokens } from '../../foundation/tokens';

declareTokens('pagination', {
  'wrapper-height': [2, 2.5, 3, 4],
  height: [1.5, 2, 2.5, 3],
  width: [1.25, 1.5, 2, 2.25],
  'line-height': [1.5, 2, 2.5, 3],
  'border-radius': [0.75, 1, 1.25, 1.5],
  'li-right-margin': [0.5, 1, 1, 1.5],
  'page-number-padding': ['0 .375rem', '0 .5rem', '0 .75rem', '0 .75rem'],
  'prev-page-icon-right-margin': [1, 1, 1, 1.5],
  'next-page-icon-left-margin': [0.5, 0, 0, 0],
});
