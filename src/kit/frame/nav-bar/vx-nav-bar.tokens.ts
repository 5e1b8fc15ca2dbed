import { declareTokens } from '../../foundation/tokens';

declareTokens('nav-bar', {
  'nav-bar-wrapper-height': [3.5, 3.75, 4, 5],
  'condensed-nav-bar-wrapper-height': [2.5, 3, 3.5, 4.5],
  'nav-bar-wrapper-padding': ['0 1rem', '0 1rem', '0 1.25rem', '0 1.5rem'],
  'functions-wrapper-gap': [0.5, 0.75, 0.75, 1],
  'functions-wrapper-padding': ['0 0 0 .5rem', '0 0 0 .75rem', '0 0 0 1.25rem', '0 0 0 1.75rem'],
});
