export interface Key {
  readonly keyCode?: number;
  readonly code: string;
}

export const KeyCodes = {
  TAB: { keyCode: 9, code: 'Tab' },
  ENTER: { keyCode: 13, code: 'Enter' },
  SPACE: { keyCode: 32, code: 'Space' },
  ESCAPE: { keyCode: 27, code: 'Escape' },
  ARROW_LEFT: { keyCode: 37, code: 'ArrowLeft' },
  ARROW_UP: { keyCode: 38, code: 'ArrowUp' },
  ARROW_RIGHT: { keyCode: 39, code: 'ArrowRight' },
  ARROW_DOWN: { keyCode: 40, code: 'ArrowDown' },
  NUM_0: { keyCode: 48, code: 'Digit0' },
  NUM_1: { keyCode: 49, code: 'Digit1' },
  NUM_9: { keyCode: 57, code: 'Digit9' },
  NUMPAD_0: { keyCode: 96, code: 'Numpad0' },
  NUMPAD_1: { keyCode: 97, code: 'Numpad1' },
  NUMPAD_9: { keyCode: 105, code: 'Numpad9' },
  V: { keyCode: 86, code: 'KeyV' },
  C: { keyCode: 67, code: 'KeyC' },
  A: { keyCode: 65, code: 'KeyA' },
  X: { keyCode: 88, code: 'KeyX' },
  Y: { keyCode: 89, code: 'KeyY' },
  Z: { keyCode: 90, code: 'KeyZ' },
  NUMPAD_ENTER: { code: 'NumpadEnter' },
} as const satisfies Record<string, Key>;

/** Phone keyboards send no code, so the old number counts as well. */
export function keyMatches(event: KeyboardEvent, key: Key): boolean {
  return event.code === key.code || (key.keyCode !== undefined && event.keyCode === key.keyCode);
}

export function isDigitKey({ keyCode, code }: KeyboardEvent): boolean {
  return (keyCode >= 48 && keyCode <= 57) || (keyCode >= 96 && keyCode <= 105) || /^(Digit|Numpad)\d$/.test(code);
}
