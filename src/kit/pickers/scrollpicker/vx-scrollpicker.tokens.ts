import { declareTokens } from '../../foundation/tokens';

declareTokens('scrollpicker', {
  'main-container-height': [12.5, 15, 17.5, 22.5],
  'data-cell-height': [2.5, 3, 3.5, 4.5],
  'data-cell-width': [3.25, 4, 4.5, 6],
  'selector-top': [5, 6, 7, 9],
  'selector-height': [2.5, 3, 3.5, 4.5],
});
