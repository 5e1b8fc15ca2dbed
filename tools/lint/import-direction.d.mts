import type { Rule } from 'eslint';

export function wrongImport(file: string, target: string): string | undefined;
declare const rule: Rule.RuleModule;
export default rule;
