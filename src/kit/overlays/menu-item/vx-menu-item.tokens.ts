import { declareTokens } from '../../foundation/tokens';

declareTokens('menu-item', {
  'item-height': [2.5, 3, 3.5, 4.5],
  'item-width': ['auto', 'auto', 'auto', 'auto'],
  'label-line-height': [1.5, 1.5, 1.75, 2],
  'item-padding': ['.5rem 0', '.75rem 0', '.875rem 0', '1.25rem 0'],
  'item-padding-hover': ['.5rem', '.75rem .5rem', '.875rem .75rem', '1.25rem .75rem'],
  'item-margin-hover': ['0 -.5rem', '0 -.5rem', '0 -.75rem', '0 -.75rem'],
  'icon-right-margin': [0.75, 0.75, 1, 1],
  'icon-size': [1.5, 2, 2.5, 3],
  'vertical-item-padding': ['.5rem', '.75rem', '.875rem', '1.25rem'],
  'vertical-icon-margin': ['0 0 .5rem', '0 0 .5rem', '0 0 .75rem', '0 0 .75rem'],
  'chapter-wrapper-margin-left': [3.5, 4.5, 5.25, 6.25],
  'chapter-arrow-margin-right': [0.5, 0.5, 0.75, 0.75],
  'chapter-sibling-margin-left': [2, 3, 3.75, 4.75],
  'chapter-sibling-margin-left-hover': [1.5, 2.5, 3, 4],
  'functions-slot-margin': [0.5, 0.5, 0.5, 0.5],
});
