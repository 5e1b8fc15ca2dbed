import { TestBed } from '@angular/core/testing';
import { Bars } from '../state/frame/bar';

/** For tests: presses an icon that the open page has put into the bar of a narrow window. */
export function pressInBar(id: string): void {
  const view = TestBed.inject(Bars).shown()!.icons.createEmbeddedView({});
  view.detectChanges();
  const icon = (view.rootNodes as Node[]).find((node) => node instanceof HTMLElement && node.id === id);
  (icon as HTMLElement).click();
  view.destroy();
}
