import { declareTokens } from '../../foundation/tokens';

declareTokens('home-screen', {
  'card-height': [20, 20, 20, 24],
  'card-width': [20, 20, 20, 24],
  'card-margin-right': [1, 1, 1.25, 1.5],
  'functions-button-bottom': [1, 1, 1.25, 1.5],
  'functions-button-right': [1, 1, 1.25, 1.5],
  'functions-card-bottom': [3.5, 4, 4.75, 6],
  'functions-card-right': [1, 1, 1.25, 1.5],
  'functions-card-width': [15, 14, 16, 20],
});
