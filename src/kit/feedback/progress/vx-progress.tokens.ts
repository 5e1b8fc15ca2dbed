import { declareTokens } from '../../foundation/tokens';

declareTokens('progress', {
  'header-line-height': [1.5, 1.75, 1.75, 2.25],
  'info-line-height': [1.25, 1.5, 1.75, 2],
  'header-margin-bottom': [0.5, 0.5, 0.625, 1],
  'footer-margin-top': [0.5, 0, 0, 0],
  'progress-bar-height': [0.5, 0.5, 0.625, 0.75],
  'indeterminate-bar-length': [7.5, 7.5, 7.5, 9.5],
  'radial-header-margin-bottom': [0.5, 0.5, 0.5, 0.625],
  'radial-progress-height-xs': [1, 1, 1.5, 2.5],
  'radial-progress-height-s': [2, 2, 2.5, 3.5],
  'radial-progress-height-m': [4, 4.5, 5, 6],
  'radial-progress-height-l': [8, 8.5, 9, 10],
  'radial-progress-height-xl': [16, 17, 18, 20],
  'radial-progress-ring-width-xs': [0.25, 0.25, 0.25, 0.375],
  'radial-progress-ring-width-s': [0.375, 0.375, 0.375, 0.5],
  'radial-progress-ring-width-m': [0.5, 0.5, 0.5, 0.5],
  'radial-progress-ring-width-l': [0.625, 0.625, 0.625, 0.625],
  'radial-progress-ring-width-xl': [0.75, 0.75, 0.75, 0.75],
  'radial-progress-label-width-m': [2.5, 3, 3.5, 4],
  'radial-progress-label-width-l': [5.5, 6, 6.5, 8],
  'radial-progress-label-width-xl': [10.25, 12, 13, 15],
});
