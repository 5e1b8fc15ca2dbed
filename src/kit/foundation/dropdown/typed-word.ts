import type { VxMenuItem } from '../../overlays/menu-item/vx-menu-item';
import { plainLine } from '../plain-text';

/** Letters belong to one word if no more time lies between them, in milliseconds. */
const longestPause = 1000;

/** Drops signs at the start, such as the "+" of dial codes, which nobody types to find an option. */
function spoken(text: string): string {
  return text.toLowerCase().replace(/^[^\p{L}\p{N}]+/u, '');
}

export function begins({ label, value }: VxMenuItem, text: string): boolean {
  return spoken(label || value).startsWith(spoken(text).trimEnd());
}

/** Whether a later word of an option begins with the text: a time zone is found by its city. */
function goesOnWith({ label, value }: VxMenuItem, text: string): boolean {
  const whole = (label || value).toLowerCase();
  const wanted = spoken(text).trimEnd();
  return [...whole.matchAll(/(?<![\p{L}\p{N}])[\p{L}\p{N}]/gu)].some(({ index }) => whole.startsWith(wanted, index));
}

/** What is being typed to find an option of a list. */
export class TypedWord {
  private text = '';
  private at = 0;

  /** Takes a letter, unless it is a blank outside a word: that one opens the list or chooses the option. */
  take(letter: string, at: number): boolean {
    const isGoingOn = this.text !== '' && at - this.at < longestPause;
    if (letter === ' ' && !isGoingOn) return false;
    this.text = (isGoingOn ? this.text : '') + plainLine(letter);
    this.at = at;
    return true;
  }

  clear(): void {
    this.text = '';
  }

  /**
   * The place of the option that the word leads to, or -1. Options that begin with it come first. The same letter again
   * leads on to the next one with it.
   */
  find(options: VxMenuItem[], reached: number): number {
    const { text } = this;
    if (!text) return -1;
    const letter = text[0]!;
    const isRepeated = text === letter.repeat(text.length);
    for (const fits of [begins, goesOnWith]) {
      const first = options.findIndex((option) => fits(option, text));
      if (first >= 0 && text !== letter) return first;
      if (!isRepeated) continue;
      const isOnIt = options[reached] && fits(options[reached], letter);
      const next = isOnIt ? options.findIndex((option, place) => place > reached && fits(option, letter)) : -1;
      const found = next >= 0 ? next : options.findIndex((option) => fits(option, letter));
      if (found >= 0) return found;
    }
    return -1;
  }
}
