import { declareTokens } from '../../foundation/tokens';

// `arrow-position.ts` repeats the sizes of the arrow: change them together.
declareTokens('popover', {
  'current-scale': ['s', 'm', 'l', 'xl'],
  width: [15.5, 17.5, 20, 24],
  'min-width': [12.5, 14, 16, 19.5],
  'header-padding': ['1rem 1rem .5rem', '1rem 1rem .5rem', '1.25rem 1.25rem .75rem', '1.5rem 1.5rem 1rem'],
  'header-padding-with-empty-function-slot': [1, 1, 1.25, 1.5],
  'header-icon-margin-right': [0.5, 0.5, 0.75, 0.75],
  'label-padding': [0, 0, 0, 0],
  'label-line-height': [1.5, 1.75, 1.75, 2.25],
  'label-margin-right': [0.5, 0.5, 0.75, 1],
  'gap-between-function-slot-elements': Array(4).fill('var(--vx-popover-gap-between-footer-slot-elements)') as [string],
  'body-padding': ['0 1rem 1rem', '0 1rem 1rem', '0 1.25rem 1.25rem', '0 1.5rem 1.5rem'],
  'body-wrapper-margin-bottom': [0.5, 0.75, 1, 1.25],
  'content-line-height': [1.25, 1.5, 1.75, 2],
  'headerless-body-top-padding': [1, 1, 1.25, 1.5],
  'footer-padding': ['0 1rem 1rem', '0 1rem 1rem', '0 1.25rem 1.25rem', '0 1.5rem 1.5rem'],
  'gap-between-footer-slot-elements': [0.5, 0.75, 0.75, 1],
  'arrow-border-width': ['0 .375rem .5rem', '0 .375rem .5rem', '0 .5625rem .75rem', '0 .5625rem .75rem'],
  'arrow-transform-origin': ['.375rem .5rem', '.375rem .5rem', '.5625rem .75rem', '.5625rem .75rem'],
  'submenu-translateY': ['-.5rem', '-.5rem', '-.75rem', '-1rem'],
});
