// Whoever presses Back closes the dialog on top by its own "Cancel", which has to be known for that.

/** @type {import('eslint').Rule.RuleModule} */
export default {
  meta: { type: 'problem', schema: [] },
  create(context) {
    return {
      'Element[name=/^(vx-modal|app-phone-page)$/]'(element) {
        const isClosable = element.name === 'vx-modal' && !element.attributes.some(({ name }) => name === 'sticky');
        const { start } = element.startSourceSpan;
        const end = (element.endSourceSpan ?? element.startSourceSpan).end;
        if (isClosable || /\scloses\b/.test(context.sourceCode.text.slice(start.offset, end.offset))) return;
        const at = { line: start.line + 1, column: start.col };
        const message = 'Mark the control that closes this dialog and does nothing else: <vx-button closes …';
        context.report({ loc: { start: at, end: at }, message });
      },
    };
  },
};
