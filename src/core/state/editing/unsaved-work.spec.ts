import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UnsavedDirective } from '../../ui/directives/unsaved-directive';
import { askBeforeLoss, UnsavedWork } from './unsaved-work';

@Component({
  imports: [UnsavedDirective],
  template: '<dialog [appUnsaved]="isTyped"></dialog>',
})
class Page {
  readonly isTyped = signal(false);
  readonly isEdited = signal(false);

  constructor() {
    askBeforeLoss(this.isEdited);
  }
}

it('knows what the page and its dialogs would lose, until they are gone or given up', async () => {
  const unsaved = TestBed.inject(UnsavedWork);
  const fixture = TestBed.createComponent(Page);
  const { isTyped, isEdited } = fixture.componentInstance;
  await fixture.whenStable();
  const dialog = (fixture.nativeElement as HTMLElement).querySelector('dialog')!;
  const found = (): boolean[] => [unsaved.exists(), unsaved.exists(dialog)];
  expect(found()).toEqual([false, false]);
  isEdited.set(true);
  expect(found()).toEqual([true, false]);
  isTyped.set(true);
  expect(found()).toEqual([true, true]);
  await unsaved.giveUp(() => expect(found()).toEqual([false, false]));
  expect(found()).toEqual([true, true]);
  fixture.destroy();
  expect(found()).toEqual([false, false]);
});
