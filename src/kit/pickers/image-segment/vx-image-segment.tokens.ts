import { declareTokens } from '../../foundation/tokens';

declareTokens('image-segment', {
  'slot-left': [0.75, 0.75, 1, 1.25],
  'slot-right': [0.75, 0.75, 1, 1.25],
  'slot-top': [0.75, 0.75, 1, 1.25],
  'slot-bottom': [0.75, 0.75, 1, 1.25],
  'left-right-margin': ['.25rem 0', '.375rem 0', '.375rem 0', '.5rem 0'],
  'top-bottom-margin': ['0 .25rem', '0 .375rem', '0 .375rem', '0 .5rem'],
  'text-line-height': [1.25, 1.5, 1.75, 2],
  'corner-right-ml': [0.5, 0.5, 1, 1.25],
});
