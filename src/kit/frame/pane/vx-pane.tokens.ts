import { declareTokens } from '../../foundation/tokens';

declareTokens('pane', {
  'wrapper-width': [22, 22, 22.5, 23],
  'condensed-width': [6.25, 6.875, 8, 9.5],
  'wrapper-padding': [1, 1, 1.25, 1.5],
  'body-wrapper-margin': [0.5, 1, 1.25, 1.5],
  'body-wrapper-line-height': [1.25, 1.5, 1.75, 2],
  'slot-child-margin-left': [0.5, 0.75, 0.75, 1],
  'arrow-position': [-2, -2, -2.5, -3],
  'arrow-placement-padding': [0.75, 0.75, 1, 1.25],
  'arrow-wrapper-padding': ['.25rem 0', '.25rem 0', '.25rem 0', '.25rem 0'],
  'arrow-icon-size': [2, 2, 2.5, 3],
  'border-radius-left': ['0 .25rem .25rem 0', '0 .25rem .25rem 0', '0 .25rem .25rem 0', '0 .25rem .25rem 0'],
  'border-radius-right': ['.25rem 0 0 .25rem', '.25rem 0 0 .25rem', '.25rem 0 0 .25rem', '.25rem 0 0 .25rem'],
});
