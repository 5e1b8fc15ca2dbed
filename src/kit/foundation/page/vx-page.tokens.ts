import { declareTokens } from '../tokens';

declareTokens('page', { 'body-wrapper-padding': [1, 1, 1.25, 1.5] });
