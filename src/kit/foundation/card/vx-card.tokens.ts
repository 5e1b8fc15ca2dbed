import { declareTokens } from '../tokens';

declareTokens('card', {
  padding: [1, '.5rem 1rem', '.75rem 1.25rem', '.75rem 1.5rem'],
  'content-padding': ['0 1rem', '0 1rem', '0 1.25rem', '0 1.5rem'],
  'header-footer-padding': [1, 1, 1.25, 1.5],
  'label-line-height': [1.5, 1.75, 1.75, 2.25],
  'image-icon-label-wrapper-padding': [
    '1rem 1rem .5rem',
    '.5rem 1rem .25rem',
    '.75rem 1.25rem .5rem',
    '.75rem 1.5rem .5rem',
  ],
  'icon-margin': [0.5, 0.5, 0.5, 0.75],
  'footer-margin': [0.5, 0.5, 0.75, 0.75],
  'footer-margin-left-not-first-child': [0.5, 0.5, 0.75, 0.75],
});
