import { declareTokens } from '../tokens';

declareTokens('radio-button', {
  size: [1, 1.25, 1.5, 1.75],
  'border-width': [0.125, 0.125, 0.125, 0.1875],
  'active-border-width': [0.3125, 0.375, 0.4375, 0.5],
  'label-line-height': [1.25, 1.5, 1.75, 2],
  'label-margin': [0.5, 0.5, 0.75, 0.75],
});

declareTokens('radio-group', {
  'vertical-gap': [0.5, 1, 1.5, 2],
  'horizontal-gap': ['.5rem 1.5rem', '1rem 1.5rem', '1.5rem 2rem', '2rem'],
});
