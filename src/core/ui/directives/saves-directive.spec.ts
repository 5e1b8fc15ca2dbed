/*
 * Drives a real button and real fields through the ways a press on a saving button can end: it
 * saves, it explains a fault, or it leads to a text that cannot be stored. Three small pages
 * supply the faults as a map from field id to text, and signals or a counter show whether the
 * page's own click handler ran.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { userEvent } from 'vitest/browser';
import { kitElements } from '../../../kit/angular';
import { SavesDirective } from './saves-directive';

/**
 * The button stays disabled and the fault never goes, so whatever changes in the reason or the
 * field comes from the directive. The field is drawn later, to show the reason without its label
 * first.
 */
@Component({
  selector: 'app-test-page',
  imports: [SavesDirective, kitElements],
  template: `
    @if (isDrawn()) {
      <vx-input-text id="name" label="Name" />
    }
    <vx-button label="Save" disabled [appSaves]="{ faults }" />
  `,
})
class TestPage {
  readonly isDrawn = signal(false);
  readonly faults = () => new Map([['name', 'not valid']]);
}

/**
 * Sending disables the button and makes the name faulty at once, like a form that is emptied when
 * it is sent.
 */
@Component({
  selector: 'app-sent-page',
  imports: [SavesDirective, kitElements],
  template: `
    <vx-input-text id="name" label="Name" />
    <vx-button label="Add" [disabled]="isSent()" [appSaves]="{ faults }" (click)="isSent.set(true)" />
  `,
})
class SentPage {
  readonly isSent = signal(false);
  readonly faults = () => new Map(this.isSent() ? [['name', 'not valid']] : []);
}

/**
 * There are no faults and the button is enabled, so only a refused text can keep save() from
 * running.
 */
@Component({
  selector: 'app-refused-text-page',
  imports: [SavesDirective, kitElements],
  template: `
    <vx-button label="Save" [appSaves]="{ faults }" (click)="save()" />
    <vx-input-text maxlength="3" />
    <vx-timepicker mini h="09" m="30" amPm="AM" />
    <vx-datepicker />
    <vx-datepicker range />
  `,
})
class RefusedTextPage {
  readonly faults = () => new Map<string, string>();
  saved = 0;

  save(): void {
    this.saved += 1;
  }
}

it('tells what is missing by the name of its field, leads there, and marks the field until something is entered', async () => {
  const fixture = TestBed.createComponent(TestPage);
  // At once, because the pointer may lie where the button appears.
  fixture.detectChanges();
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  await fixture.whenStable();
  const button = page.querySelector('vx-button')!;
  expect(button.reason).toBe('not valid');
  fixture.componentInstance.isDrawn.set(true);
  await fixture.whenStable();
  // The label exists only now, and entering the button makes the directive read the reason again.
  button.dispatchEvent(new PointerEvent('pointerenter'));
  expect(button.reason).toBe('Name is missing');

  const field = page.querySelector('vx-input-text')!;
  button.click();
  await vi.waitFor(() => {
    expect([field.error, field.errorMessage]).toEqual([true, 'Name is missing']);
    expect(document.activeElement).toBe(field);
  });
  // The fault is still in the map, yet an entry in the field is enough to lift its mark.
  field.dispatchEvent(new CustomEvent('value-changed'));
  expect(field.error).toBe(false);
  page.remove();
});

it('takes the second press of a double click for the one that has sent the form, which is empty by then', async () => {
  const fixture = TestBed.createComponent(SentPage);
  fixture.detectChanges();
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  await fixture.whenStable();
  const [field, button] = [page.querySelector('vx-input-text')!, page.querySelector('vx-button')!];
  const press = async (detail: number): Promise<void> => {
    // `detail` is the click count: 1 for a single press, 2 for the second press of a double click.
    button.dispatchEvent(new PointerEvent('click', { detail }));
    await fixture.whenStable();
  };
  await press(1);
  await press(2);
  expect([button.disabled, field.error]).toEqual([true, false]);
  // A separate press on the disabled button, unlike the second half of a double click, does mark
  // the field.
  await press(1);
  expect(field.error).toBe(true);
  page.remove();
});

it('takes a tap that ends the typing, although its click comes before the page is drawn', async () => {
  const fixture = TestBed.createComponent(SentPage);
  fixture.detectChanges();
  const { isSent } = fixture.componentInstance;
  isSent.set(true);
  await fixture.whenStable();
  const button = (fixture.nativeElement as HTMLElement).querySelector('vx-button')!;
  // Nothing may be awaited from here to the click, since rendering would enable the button
  // beforehand. The click itself has to bring the page up to date and still reach the page's
  // handler.
  isSent.set(false);
  expect(button.disabled).toBe(true);
  button.click();
  expect(isSent()).toBe(true);
});

it('leads to a text that is too long in place of saving it', async () => {
  const fixture = TestBed.createComponent(RefusedTextPage);
  fixture.detectChanges();
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  await fixture.whenStable();
  const [field, button] = [page.querySelector('vx-input-text')!, page.querySelector('vx-button')!];
  const input = field.control!;
  // Six characters exceed the maxlength of 3 and stay in the field unsaved; three just fit. The
  // refused text comes first because `saved` keeps counting.
  for (const [text, saved] of [
    ['abcdef', 0],
    ['abc', 1],
  ] as const) {
    input.value = text;
    input.dispatchEvent(new InputEvent('input', { bubbles: true, composed: true }));
    button.click();
    expect([field.value, fixture.componentInstance.saved]).toEqual([text, saved]);
  }
  // click() from a script moves no focus, so the field still has it from the refused press.
  expect(document.activeElement).toBe(field);
  page.remove();
});

// No day has an hour 25, and 2/15 lacks its year. Each row gives the tag, a text that is refused
// and one that is taken.
it.each([
  ['vx-timepicker', '25:00', '10:00'],
  ['vx-datepicker', '2/15', '2/15/2027'],
])('leads to a %s that has not taken what was typed, in place of saving without it', async (tag, refused, taken) => {
  const fixture = TestBed.createComponent(RefusedTextPage);
  fixture.detectChanges();
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  await fixture.whenStable();
  // It restricts a list.
  await userEvent.click(page.querySelector('vx-datepicker[range]')!);
  // This unfinished date stays there throughout, and the save expected below shows that a range
  // does not hold it up.
  await userEvent.keyboard('2/15');
  const field = page.querySelector<HTMLElement>(tag)!;
  for (const [text, saved] of [
    [refused, 0],
    [taken, 1],
  ] as const) {
    await userEvent.click(field);
    await userEvent.keyboard(text);
    await userEvent.click(page.querySelector('vx-button')!);
    expect(fixture.componentInstance.saved).toBe(saved);
    // A refused press puts the focus back into the field; one that saves leaves it outside.
    expect(document.activeElement === field).toBe(!saved);
  }
  page.remove();
});
