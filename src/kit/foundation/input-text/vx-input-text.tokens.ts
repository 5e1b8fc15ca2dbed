import { declareTokens } from '../tokens';

declareTokens('input-text', {
  height: [2.4375, 2.9375, 3.4375, 4.4375],
  'condensed-height': [1.9375, 2.4375, 2.9375, 3.9375],
  padding: [0.5, 0.5, 0.75, 0.75],
  'label-top': [0.25, 0.125, 0.125, 0.375],
  'empty-label-top': [0.625, 0.75, 0.875, 1.25],
  'condensed-label-top': [0.375, 0.5, 0.625, 1],
  'text-top': [1.125, 1.25, 1.5, 2],
  'textarea-line-height': [1.0625, 1.5, 1.75, 2],
  'condensed-icon-size': [1.5, 2.4375, 2.9375, 3.9375],
  'icon-left-margin': [0.25, 0.25, 0.25, 0.25],
  'slot-icon-left-margin': [0.25, 0.25, 0.25, 0.25],
  'icon-wrapper-right-padding': [0.5, 0.25, 0.25, 0.25],
  'hint-padding': ['.25rem .5rem 0', '.25rem .5rem 0', '.25rem .75rem 0', '.25rem .75rem 0'],
});
