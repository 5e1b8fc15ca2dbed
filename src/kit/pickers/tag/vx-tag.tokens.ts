import { declareTokens } from '../../foundation/tokens';

declareTokens('tag', {
  'container-height': [2, 2.5, 3, 4],
  'condensed-container-height': [1.5, 2, 2.5, 3],
  'label-line-height': [2, 2.5, 3, 4],
  'wrapper-border': [0.0625, 0.0625, 0.0625, 0.125],
  padding: ['0 .5rem', '0 .625rem', '0 .75rem', '0 1rem'],
  'border-radius': [0.125, 0.125, 0.125, 0.1875],
  'icon-padding': ['.5rem', '0 0 0 .5rem'],
  'condensed-icon-padding': ['.5rem', '0 0 0 .25rem'],
});
