import { declareTokens } from '../../foundation/tokens';

// Heights and tops follow the text field, beside which a time field stands.
declareTokens('timepicker', {
  height: [2.5, 3, 3.5, 4.5],
  'condensed-height': [2, 2.5, 3, 4],
  'panel-height': [8.5, 10.5, 11.75, 14],
  'control-value-margin': ['1rem 0'],
  'control-value-height': [1.5, 1.5, 1.75, 2],
  'icon-wrapper-padding-right': [0.5, 0.25],
  'icon-wrapper-gap': [0.5, 0.25],
  'label-left': [0.5, 0.5, 0.75, 0.75],
  'label-top': [0.5, 0.75, 0.875, 1.25],
  'label-without-value-line-height': [1.5, 1.5, 1.75, 2],
  'label-with-value-top': [0.25, 0.125, 0.125, 0.375],
  'label-with-value-line-height': [1, 1.25, 1.5, 1.75],
  'condensed-label-top': [0.25, 0.5, 0.625, 1],
  'input-field-height': [1, 1.25, 1.5, 1.75],
  'input-field-padding': ['1.25rem 0 .25rem .5rem', '1.375rem 0 0 .5rem', '1.625rem 0 0 .75rem', '2.25rem 0 0 .75rem'],
  'condensed-input-field-height': [1.5, 1.5, 1.75, 2],
  'condensed-input-field-padding': [
    '.25rem 0 .25rem .5rem',
    '.5rem 0 .5rem .5rem',
    '.625rem 0 .625rem .75rem',
    '1rem 0 1rem .75rem',
  ],
  'placeholder-height': [1, 1.25, 1.5, 1.75],
  'amPm-height': [1, 1.25, 1.5, 1.75],
  'seperator-height': [1, 1.25, 1.5, 1.75],
  'amPm-overlay-width': [1.5, 1.75, 2, 2.5],
  'amPm-label-width': [1.25, 1.5, 1.75, 2.125],
  'seperator-width': [0.25],
  'helper-text-padding': ['.25rem .5rem 0', '.25rem .5rem 0', '.25rem .75rem 0', '.25rem .75rem 0'],
});
