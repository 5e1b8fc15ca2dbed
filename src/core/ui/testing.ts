import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { Bars } from '../state/frame/bar';

/** For tests: presses an icon that the open page has put into the bar of a narrow window. */
export function pressInBar(id: string): void {
  const view = TestBed.inject(Bars).shown()!.icons.createEmbeddedView({});
  view.detectChanges();
  const icon = (view.rootNodes as Node[]).find((node) => node instanceof HTMLElement && node.id === id);
  (icon as HTMLElement).click();
  view.destroy();
}

/** For tests: enters a text into a field of the kit, in place of the one there, and waits for the page. */
export async function typeInto(fixture: ComponentFixture<unknown>, field: Element, text: string): Promise<void> {
  const root = field.shadowRoot!;
  const inner = root.querySelector('vx-input-text')?.shadowRoot ?? root;
  const input = inner.querySelector<HTMLInputElement>('input, textarea')!;
  input.value = text;
  input.dispatchEvent(new Event('input', { bubbles: true, composed: true }));
  await fixture.whenStable();
}
