import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ESLint } from 'eslint';

test('a dialog without a marked way out is found', async () => {
  const eslint = new ESLint({ overrideConfig: { rules: { 'orvanta/way-out': 'error' } } });
  const faults = async (modal: string): Promise<number> => {
    const [result] = await eslint.lintText(modal, { filePath: 'src/core/ui/dialogs/new.html' });
    return result!.messages.filter(({ ruleId }) => ruleId === 'orvanta/way-out').length;
  };
  const button = '<vx-button label="Stay" /></vx-modal>';
  assert.deepEqual(
    await Promise.all(
      [
        `<vx-modal sticky>${button}`,
        `<vx-modal>${button}`,
        `<vx-modal sticky>${button}`.replace('label', 'closes label'),
      ].map(faults),
    ),
    [1, 0, 0],
  );
});
