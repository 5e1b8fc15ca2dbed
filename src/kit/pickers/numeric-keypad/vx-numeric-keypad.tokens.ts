import { declareTokens } from '../../foundation/tokens';

declareTokens('numeric-keypad', {
  width: [11, 11, 13, 15],
  height: [15, 15, 17.75, 19.75],
  'circle-button-width': [3, 3, 3.5, 4],
  'circle-button-height': [3, 3, 3.5, 4],
  'container-padding': ['1rem', '1rem', '1.25rem', '1.25rem 1.5rem'],
  'button-margins': [0.5, 0.5, 0.625, 0.75],
  'button-center-margin': ['0 .5rem', '0 .5rem', '0 .625rem', '0 .75rem'],
});
