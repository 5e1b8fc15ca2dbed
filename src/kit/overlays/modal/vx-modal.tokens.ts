import { declareTokens } from '../../foundation/tokens';

declareTokens('modal', {
  'label-wrapper-height': [3.5, 3.5, 4.5, 5.5],
  'label-wrapper-padding': ['0 1rem', '0 1rem', '0 1.25rem', '0 1.5rem'],
  'modal-label-line-height': [1.5, 1.75, 1.75, 2.25],
  'icon-margin-right': [0.5, 0.5, 0.75, 0.75],
  'functions-wrapper-margin-left': [1, 1, 1.25, 1.5],
  'functions-wrapper-gap': [0.5, 0.75, 0.75, 1],
  'close-button-2-margin': ['1rem', '1rem', '1.25rem', '1.5rem'],
  'body-wrapper-padding': [1, 1, 1.25, 1.5],
  'wrapper-content-margin-bottom': [0.5, 1, 1.25, 1.5],
  'footer-wrapper-padding': [1, 1, 1.25, 1.5],
  'footer-wrapper-margin-left': [0.5, 0.75, 0.75, 1],
});
