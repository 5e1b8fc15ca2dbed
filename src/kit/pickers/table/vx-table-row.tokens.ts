import { declareTokens } from '../../foundation/tokens';

declareTokens('table-row', {
  'div-border-bottom': ['.0625rem solid rgba(var(--ui-1), var(--opacity-6))'],
  'header-slot-div-border-bottom': ['.0625rem solid rgba(var(--ui-1), var(--opacity-4))'],
  'multiselect-checkbox-left': [2.5, 2.5, 3, 4],
  'initial-icon-left': [3, 3, 3.75, 4.5],
  'nested-expand-collapse-left': [0.75, 0.5, 0.5, 0.5],
  'arrow-inset': [2.75, 2.75, 3.25, 4],
});
