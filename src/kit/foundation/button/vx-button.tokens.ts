import { declareTokens } from '../tokens';

declareTokens('button', {
  'button-height': [2, 2.5, 3, 4],
  'width-s': [6, 7, 7.5, 9],
  'width-m': [9.5, 10.5, 12, 14.5],
  'width-l': [11.5, 13, 14.5, 17.5],
  'icon-button-size': [3, 3, 3.5, 4],
  'icon-button-padding': [0.5, 0.5, 0.5, 0.5],
  'label-padding': [1, 1, 1.25, 1.5],
  'icon-label-padding': [
    '.25rem 1.25rem .25rem 1rem',
    '.5rem 1.25rem .5rem 1rem',
    '.5rem 1.5rem .5rem 1.25rem',
    '.75rem 1.75rem .75rem 1.5rem',
  ],
  'icon-gap': [0.25, 0.25, 0.25, 0.5],
});
