import { declareTokens } from '../../foundation/tokens';

declareTokens('input-number', {
  'icon-size': [1.9375, 2.4375, 2.9375, 3.9375],
  'left-icon-padding': ['0 0 0 .25rem', '0 0 0 .5rem', '0 0 0 .5rem', '0 0 0 .5rem'],
  'right-icon-padding': ['0', '0 0 0 .5rem', '0 0 0 .5rem', '0 0 0 .5rem'],
  'input-right-padding': [0.25, 0.25, 0.5, 0.5],
  'status-text-padding': [
    '.25rem .5rem 0 .5rem',
    '.25rem .5rem 0 .5rem',
    '.25rem .75rem 0 .75rem',
    '.25rem .75rem 0 .75rem',
  ],
});
