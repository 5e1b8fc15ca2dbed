import { declareTokens } from '../../foundation/tokens';

declareTokens('switch', {
  'border-radius': [1.25, 1.5, 1.75, 2.25],
  'condensed-border-radius': [1, 1.25, 1.5, 2],
});

declareTokens('switch-item', {
  width: [4, 5.25, 6, 7.5],
  height: [2.5, 3, 3.5, 4.5],
  padding: ['.75rem', '.875rem', '1rem 1.25rem', '1.25rem 1.5rem'],
  'label-alignment': ['center'],
  'label-height': [1, 1.25, 1.5, 2],
  'border-radius': [1.25, 1.5, 1.75, 2.25],
  'condensed-height': [1, 1.5, 2, 3],
  'condensed-border-radius': [1, 1.25, 1.5, 2],
  'condensed-padding': ['.5rem .75rem', '.5rem .75rem', '.5rem 1rem', '.5rem 1.25rem'],
  'icon-height': [2, 2.5, 3, 4],
  'icon-width': [2, 2.5, 3, 4],
  'icon-margin': [0.25, 0.25, 0.25, 0.25],
});
