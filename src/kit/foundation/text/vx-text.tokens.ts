import { declareTokens } from '../tokens';

declareTokens('text', {
  'super-header-line-height': [2, 2, 2, 2.5],
  'header-line-height': [1.5, 1.75, 1.75, 2.25],
  'title1-line-height': [1.25, 1.75, 1.75, 2.25],
  'title2-line-height': [1, 1.25, 1.5, 2.25],
  'body1-line-height': [1.25, 1.5, 1.75, 2],
  'body2-line-height': [1, 1.25, 1.5, 1.75],
});
