import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { userEvent } from 'vitest/browser';
import { kitElements } from './index';

@Component({
  selector: 'app-test-fields',
  imports: [kitElements, ReactiveFormsModule],
  template: `
    <form [formGroup]="form">
      <vx-datepicker formControlName="date" />
      <vx-input-number formControlName="age" min="10" max="150" />
      <vx-timepicker formControlName="start" mini />
    </form>
    <vx-timepicker mini [h]="hour()" m="30" amPm="PM" (userChange)="changes.push($event)" />
    <vx-toggle [active]="true" (userChange)="changes.push($event)" />
    <vx-switch>
      <vx-switch-item label="Day" [active]="true" (userChange)="changes.push($event)" />
      <vx-switch-item label="Week" />
    </vx-switch>
  `,
})
class Fields {
  readonly form = new FormGroup({
    date: new FormControl('01/05/2026'),
    age: new FormControl<number | string | null>(42),
    start: new FormControl('09:30:AM'),
  });
  readonly hour = signal<number | string>(9);
  readonly changes: unknown[] = [];
}

describe('the fields of the kit in a form', () => {
  it('report what the user changes, and nothing before', async () => {
    const fixture = TestBed.createComponent(Fields);
    const { form, changes, hour } = fixture.componentInstance;
    const reported: unknown[] = [];
    form.valueChanges.subscribe((value) => reported.push(value));
    const root = fixture.nativeElement as HTMLElement;
    const shows = (time: string) => vi.waitFor(() => expect(root.querySelectorAll('vx-timepicker')[1]?.val).toBe(time));
    await fixture.whenStable();
    await shows('9:30:PM');
    hour.set('13');
    await fixture.whenStable();
    await shows('01:30:PM');
    expect({ reported, changes, touched: form.touched }).toEqual({ reported: [], changes: [], touched: false });

    const input = (field: string): HTMLInputElement =>
      root.querySelector(field)!.shadowRoot!.querySelector('vx-input-text')!.shadowRoot!.querySelector('input')!;
    await userEvent.fill(input('vx-datepicker'), '01/06/2026');
    await userEvent.fill(input('vx-input-number'), '43');
    await userEvent.click(root.querySelector('vx-toggle')!);
    await userEvent.click(root.querySelectorAll('vx-switch-item')[1]!);
    const clear = root.querySelector('vx-timepicker')!.shadowRoot!.querySelector<HTMLElement>('#clear')!;
    clear.click();
    await fixture.whenStable();
    expect(form.value).toEqual({ date: '01/06/2026', age: '43', start: '' });
    await vi.waitFor(() => expect(changes).toEqual([false, false]));
    expect(form.touched).toBe(true);

    // Half a time is no value: nobody is to find fault with it while it is being typed.
    const boxes = root.querySelector('vx-timepicker')!.shadowRoot!.querySelector('vx-timepicker-input')!.shadowRoot!;
    reported.length = 0;
    await userEvent.fill(boxes.querySelector('#h-label')!, '08');
    await fixture.whenStable();
    expect(reported).toEqual([]);
    await userEvent.click(root.querySelector('vx-toggle')!);
    await vi.waitFor(() => expect(form.value.start).toBe('08:00:AM'));
  });
});
