import type { VxMenuItem } from '../../overlays/menu-item/vx-menu-item';

/** Letters belong to one word if no more time lies between them, in milliseconds. */
const longestPause = 1000;

/** Drops signs at the start, such as the "+" of dial codes, which nobody types to find an option. */
function spoken(text: string): string {
  return text.toLowerCase().replace(/^[^\p{L}\p{N}]+/u, '');
}

export function begins({ label, value }: VxMenuItem, text: string): boolean {
  return spoken(label || value).startsWith(spoken(text).trimEnd());
}

/** What is being typed to find an option of a list. */
export class TypedWord {
  private text = '';
  private at = 0;

  /** Takes a letter, unless it is a blank outside a word: that one opens the list or chooses the option. */
  take(letter: string, at: number): boolean {
    const isGoingOn = this.text !== '' && at - this.at < longestPause;
    if (letter === ' ' && !isGoingOn) return false;
    this.text = (isGoingOn ? this.text : '') + letter;
    this.at = at;
    return true;
  }

  clear(): void {
    this.text = '';
  }

  /** The place of the option that the word leads to, or -1. The same letter again leads on to the next one with it. */
  find(options: VxMenuItem[], reached: number): number {
    const { text } = this;
    if (!text) return -1;
    const letter = text[0]!;
    const first = options.findIndex((option) => begins(option, text));
    if ((text !== letter && first >= 0) || text !== letter.repeat(text.length)) return first;
    const isOnIt = options[reached] && begins(options[reached], letter);
    const next = isOnIt ? options.findIndex((option, place) => place > reached && begins(option, letter)) : -1;
    return next >= 0 ? next : options.findIndex((option) => begins(option, letter));
  }
}
