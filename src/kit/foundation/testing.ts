import type { CDPSession } from '@vitest/browser-playwright';
import { type LitElement, render } from 'lit';
import { onTestFinished } from 'vitest';
import { cdp } from 'vitest/browser';

/** Draws a template into the document and gives its first element, complete with its first update. */
export async function draw<E extends HTMLElement = HTMLElement>(template: unknown): Promise<E> {
  const place = document.createElement('div');
  document.body.replaceChildren(place);
  render(template, place);
  const element = place.firstElementChild as E;
  await settled(element);
  return element;
}

/** Waits until an element has done all updates that follow from one another. */
export async function settled(element: HTMLElement): Promise<void> {
  while ((await (element as Partial<LitElement>).updateComplete) === false);
}

/** Notes the names of the events that reach a target, in their order. */
export function heard(target: EventTarget, ...names: string[]): string[] {
  const events: string[] = [];
  for (const name of names) target.addEventListener(name, () => events.push(name));
  return events;
}

/**
 * Lets the machine have a touch screen until the test ends. Chromium doesn't give the mouse back: for all later tests in
 * the same page, those of other files included, `(pointer: none)` holds.
 */
export async function takeFingers(): Promise<void> {
  const session = cdp() as CDPSession;
  onTestFinished(async () => void (await session.send('Emulation.setTouchEmulationEnabled', { enabled: false })));
  await session.send('Emulation.setTouchEmulationEnabled', { enabled: true });
}
