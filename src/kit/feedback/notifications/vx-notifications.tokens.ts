import { declareProperties, declareTokens } from '../../foundation/tokens';

declareProperties('--vx-notification-', { width: [20, 20, 22, 26] });

declareTokens('notification-item', {
  'header-margin': ['1rem 1rem .25rem', '1rem 1rem .25rem', '1.25rem 1.25rem .25rem', '1.5rem 1.5rem .25rem'],
  'header-icon-margin': ['0 .5rem 0 0', '0 .5rem 0 0', '0 .75rem 0 0', '0 .75rem 0 0'],
  'header-line-height': [1.5, 1.75, 1.75, 2.25],
  'header-max-height': [3, 3.5, 3.5, 4.5],
  'header-text-margin': ['0 .5rem 0 0', '0 .5rem 0 0', '0 .75rem 0 0', '0 .75rem 0 0'],
  'description-container-margin': ['0 1rem 1rem', '0 1rem 1rem', '0 1.25rem 1.25rem', '0 1.5rem 1.5rem'],
  // The indent of the header's text, which stands after an icon.
  'description-indent': [2, 2, 2.75, 3.25],
  'no-label-description-container-margin': [1, 1, 1.25, 1.5],
  'description-icon-margin': ['0 .5rem 0 0', '0 .5rem 0 0', '0 .75rem 0 0', '0 .75rem 0 0'],
  'description-line-height': [1.5, 1.5, 1.75, 2],
  'description-text-margin': ['0 .5rem 0 0', '0 .5rem 0 0', '0 .75rem 0 0', '0 .75rem 0 0'],
  'description-slot-elements-margin-top': [0.25, 0.25, 0.5, 0.5],
  'footer-margin': ['0 1rem 1rem', '0 1rem 1rem', '0 1.25rem 1.25rem', '0 1.5rem 1.5rem'],
  'footer-slot-child-margin-left': [0.5, 0.75, 0.75, 1],
  'badge-margin': ['0 .5rem', '0 .5rem', '0 .75rem', '0 .75rem'],
});
