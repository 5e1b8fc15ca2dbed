import { addGlobalRule, declareTokens, type TokenRow } from '../../foundation/tokens';

declareTokens('splash-screen', {
  'logo-height': [2.5, 3, 3.5, 4.5],
  'logo-padding': [0.5, 0.5, 0.75, 1],
  'data-wrapper-width': [30, 34.5, 39, 48],
  'data-wrapper-min-height': [26.25, 33, 38.25, 46],
  'data-wrapper-margin': ['0 auto', '0 auto', '0 auto', '0 auto'],
  'data-wrapper-margin-bottom-slotted': [0.5, 0.5, 0.75, 0.75],
  'label-font-size': [1.875, 2.25, 2.5, 3],
  'label-line-height': [2, 2.5, 2.75, 3.5],
  'label-margin-top': [0, 0, 0, 0],
  'label-margin-bottom': [2, 2.5, 2.75, 3.5],
  'header-2-margin-top': [0.5, 0.5, 0.75, 0.75],
  'header-2-margin-bottom': [2, 2.5, 2.75, 3.5],
  'header-2-line-height': [1.5, 1.75, 1.75, 2.25],
  'footer-wrapper-margin-top': [1, 1, 1.25, 1.5],
  'footer-wrapper-margin-bottom': [0.5, 0.5, 0.75, 0.75],
  'footer-wrapper-margin-left-slotted-items': [0.5, 0.75, 0.75, 1],
  'footer-text-margin-top': [0.5, 0.5, 0.75, 0.75],
  'footer-text-min-height': [2.5, 3, 3.5, 4],
  'footer-text-slotted-margin-bottom': [0.25, 0.25, 0.25, 0.5],
  'modal-min-height': [35, 42, 49, 58],
  'modal-width': [50, 60, 70, 84],
  'image-margin': ['-1rem -1rem -1rem 0', '-1rem -1rem -1rem 0', '-1rem -1.25rem -1rem 0', '-1rem -1.5rem -1rem 0'],
  'image-border-radius': ['0 .125rem .125rem 0', '0 .125rem .125rem 0', '0 .125rem .125rem 0', '0 .125rem .125rem 0'],
});

const always = (value: string): TokenRow => [value, value, value, value];

// The look of the card in a large window. Each scale has its own copy, so that the rules for small windows below can
// override it for that scale.
declareTokens('splash-screen', {
  'card-width': always('min(var(--vx-splash-screen-modal-width), 100% - 1rem)'),
  'card-height': always('auto'),
  'card-min-height': always('var(--vx-splash-screen-modal-min-height)'),
  'content-width': always('calc(50% - .5rem)'),
  'image-display': always('block'),
  'info-align': always('start'),
});

const compact = `
  --vx-splash-screen-card-width: 100%;
  --vx-splash-screen-card-height: 100%;
  --vx-splash-screen-card-min-height: 0;
  --vx-splash-screen-content-width: 100%;
  --vx-splash-screen-image-display: none;
  --vx-splash-screen-info-align: center;
`;

for (const [scale, smallWindow] of [
  [':root, [vx-scale="s"]', '(width <= 48rem)'],
  ['[vx-scale="m"]', '(width <= 62rem)'],
  ['[vx-scale="l"]', '(width <= 72rem) or (height <= 51rem)'],
  ['[vx-scale="xl"]', '(width <= 84rem) or (height <= 60rem)'],
]) {
  addGlobalRule(`@media ${smallWindow} { ${scale} { ${compact} } }`);
}
