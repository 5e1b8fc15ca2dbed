import { declareTokens } from '../../foundation/tokens';

declareTokens('accordion', {
  'header-wrapper-min-height': [2.5, 3, 3.5, 4.5],
  'container-padding-left-right': ['0 1rem', '0 1rem', '0 1.25rem', '0 1.5rem'],
  'header-label-info-padding': ['0 .5rem 0 0', '0 .5rem 0 0', '0 .75rem 0 0', '0 1rem 0 0'],
  'content-wrapper-width': [0],
  'content-wrapper-line-height': [1.25, 1.5, 1.75, 2],
  'wrapper-padding-bottom': [1, 1, 1.25, 1.5],
  'label-line-height': [1.5, 1.75, 1.75, 2.25],
  'expand-icon-margin': ['0 -.25rem 0 .5rem', '0 -.25rem 0 .5rem', '0 -.25rem 0 .75rem', '0 -.25rem 0 1rem'],
  'arrow-invert-margin': ['0 .5rem 0 -.25rem', '0 .5rem 0 -.25rem', '0 .75rem 0 -.25rem', '0 1rem 0 -.25rem'],
  'icon-padding': ['0 .5rem 0 0', '0 .5rem 0 0', '0 .75rem 0 0', '0 1rem 0 0'],
  'content-items-margin-top': [0.5, 1, 1.25, 1.5],
  'content-items-margin-top-touch': [1, 1, 1.25, 1.5],
  'content-first-item-margin-top': [0.25, 0.25, 0.25, 0.25],
});
