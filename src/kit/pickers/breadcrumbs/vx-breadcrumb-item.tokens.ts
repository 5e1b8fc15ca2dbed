import { declareTokens } from '../../foundation/tokens';

declareTokens('breadcrumb-item', {
  'item-height': [1.5, 2.5, 3, 4],
  'item-max-width': [10, 12, 14, 18],
  'item-line-height': [1.25, 1.5, 1.75, 2],
  'item-icon-margin': ['-.25rem 0'],
  'item-icon-width': [1.5, 1.5, 2, 2.5],
});
