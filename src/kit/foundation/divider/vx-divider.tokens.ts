import { declareTokens } from '../tokens';

declareTokens('divider', {
  thickness: [0.0625],
  'horizontal-s': ['.5rem 0'],
  'horizontal-m': ['1rem 0'],
  'horizontal-l': ['1.5rem 0'],
  'horizontal-xl': ['3rem 0'],
  'vertical-s': ['0 .5rem'],
  'vertical-m': ['0 1rem'],
  'vertical-l': ['0 1.5rem'],
  'vertical-xl': ['0 3rem'],
});
