import { declareTokens } from '../../foundation/tokens';

// The bar has a fixed height and centres its content, so only the left and right of these paddings show.
declareTokens('access-bar', {
  height: [4.5, 5, 5.5, 6.5],
  'condensed-height': [2.5, 3, 3.5, 4.5],
  'mobile-height': [3.5, 3.5, 4, 5],
  padding: ['1.25rem 1rem', '1.25rem 1rem', '1.25rem', '1.5rem'],
  'condensed-padding': ['.5rem 1rem', '.5rem 1rem', '.5rem 1.25rem', '.5rem 1.5rem'],
  'mobile-wrapper-padding': ['.75rem 1rem', '.5rem 1rem', '.5rem 1.25rem', '.5rem 1.5rem'],
  'logo-height': [2, 2.5, 3, 3.5],
  'condensed-logo-height': [1.5, 2, 2.5, 3],
  'logo-margin-left': [0.5, 0.5, 0.5, 0.5],
  'logo-margin-right': [2.5, 2.5, 2.5, 3],
  'label-line-height': [1.5, 1.75, 1.75, 2.25],
  'label-margin-right': [2.5, 2.5, 2.5, 3],
  'functions-slot-margin-left': [1, 1, 1.25, 1.5],
  'user-identifier-margin-left': [1.5, 1.5, 2, 2.5],
  'window-controls-height': [1.5, 2.5, 3, 4],
  'window-controls-margins': [
    '.5rem -.5rem 2.5rem 1rem',
    '.5rem -.5rem 2rem 1rem',
    '.5rem -.5rem 2rem 1.5rem',
    '.5rem -.5rem 2rem 1.5rem',
  ],
  'mobile-tabs-wrapper-margin': [0, 0, 0, 0],
  'mobile-left-slot-margin-left': [0.5, 0.75, 0.75, 1],
  'mobile-right-slot-margin-right': [0.5, 0.75, 0.75, 1],
});
