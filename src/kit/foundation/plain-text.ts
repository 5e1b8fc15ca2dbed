/**
 * What phones, word processors and copied web pages write in place of a plain character. It looks the same, but the
 * services refuse it: an iPhone makes "O'Neil" out of other characters than a keyboard does, and puts invisible ones
 * around a copied telephone number.
 */
const lookalikes: readonly [RegExp, string][] = [
  [/[\u2018\u2019\u02BC]/g, "'"],
  [/[\u2010\u2011]/g, '-'],
  [/[\t\u00A0\u2000-\u200A\u202F\u205F\u3000]/g, ' '],
  [/[\u00AD\u200B\u200E\u200F\u202A-\u202E\u2060\u2066-\u2069\uFEFF]/g, ''],
];

/** A text with the characters that a keyboard has. */
export function plainText(text: string): string {
  return lookalikes.reduce((plain, [lookalike, character]) => plain.replace(lookalike, character), text);
}

/** Makes the text of a field plain while somebody types there, and leaves the caret in its place. */
export function writePlainly(field: HTMLInputElement | HTMLTextAreaElement): void {
  const { value, selectionStart } = field;
  const plain = plainText(value);
  if (plain === value) return;
  field.value = plain;
  // Fields for an e-mail address have no caret that could be set.
  if (selectionStart === null) return;
  const caret = plainText(value.slice(0, selectionStart)).length;
  field.setSelectionRange(caret, caret);
}

/**
 * A telephone number without what people write between its digits, as in "(212) 555-0100". Other texts stay, and so does
 * "+49 (0)30 5550199": with all its digits it would be a wrong number.
 */
export function bareNumber(text: string): string {
  const bare = text.replace(/[\s()./-]/g, '');
  return /^\+?\d+$/.test(bare) && !/\d\D*\(\s*0/.test(text) ? bare : text;
}
