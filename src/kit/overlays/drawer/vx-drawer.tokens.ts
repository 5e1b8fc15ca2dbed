import { declareTokens } from '../../foundation/tokens';

declareTokens('drawer', {
  width: [22, 23, 24, 25],
  'top-bottom-min-height': [10, 11, 12, 13],
  'scrollpicker-padding': ['.5rem 1rem', '1rem', '1.25rem', '1.5rem'],
  'label-wrapper-height': [3.5, 3.5, 4.5, 5.5],
  'label-line-height': [1.5, 1.75, 1.75, 2.25],
  padding: [1, 1, 1.25, 1.5],
  'body-wrapper-margin-bottom': [0.5, 1, 1.25, 1.5],
  'gap-between-function-footer-slot-elements': [0.5, 0.75, 0.75, 1],
  'touch-gap-between-function-footer-slot-elements': [1, 1, 1, 1],
});
