import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { askBeforeLoss, UnsavedWork } from './unsaved-work';

@Component({
  template: '<dialog></dialog>',
})
class Page {
  readonly isEdited = signal(false);

  constructor() {
    askBeforeLoss(this.isEdited);
  }
}

it('knows what the page and its dialogs would lose, until they are gone or given up', async () => {
  const unsaved = TestBed.inject(UnsavedWork);
  const fixture = TestBed.createComponent(Page);
  const { isEdited } = fixture.componentInstance;
  const isTyped = signal(false);
  await fixture.whenStable();
  const dialog = (fixture.nativeElement as HTMLElement).querySelector('dialog')!;
  const endDialog = unsaved.add(isTyped, { element: dialog });
  const found = (): boolean[] => [unsaved.exists(), unsaved.exists(dialog)];
  expect(found()).toEqual([false, false]);
  isEdited.set(true);
  expect(found()).toEqual([true, false]);
  isTyped.set(true);
  expect(found()).toEqual([true, true]);
  await unsaved.giveUp(() => expect(found()).toEqual([false, false]));
  expect(found()).toEqual([true, true]);
  endDialog();
  expect(found()).toEqual([true, false]);
  fixture.destroy();
  expect(found()).toEqual([false, false]);
});
