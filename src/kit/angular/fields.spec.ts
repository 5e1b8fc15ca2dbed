import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { userEvent } from 'vitest/browser';
import { kitElements } from './index';

@Component({
  imports: [kitElements, ReactiveFormsModule],
  template: `
    <form [formGroup]="form">
      <vx-input-text formControlName="name" label="Name" />
      <vx-search formControlName="query" [searchArray]="letters()" />
      <vx-dropdown formControlName="letter" label="Letter">
        @for (letter of letters(); track $index) {
          <vx-menu-item [label]="letter" [active]="letter === 'Beta'" />
        }
      </vx-dropdown>
      <vx-dropdown formControlName="letters" label="Letters" multiSelect>
        @for (letter of letters(); track $index) {
          <vx-menu-item [label]="letter" />
        }
      </vx-dropdown>
    </form>
  `,
})
class Page {
  readonly form = new FormGroup({
    name: new FormControl('Ann'),
    query: new FormControl<string | null>(null),
    letter: new FormControl(''),
    letters: new FormControl('Gamma,Alpha'),
  });
  readonly letters = signal(['Alpha', 'Beta', 'Gamma']);
}

const frames = () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));

async function open() {
  const reported: unknown[] = [];
  const fixture = TestBed.createComponent(Page);
  const { form, letters } = fixture.componentInstance;
  for (const [name, control] of Object.entries(form.controls)) {
    control.valueChanges.subscribe((value: string | null) => reported.push([name, value]));
  }
  await fixture.whenStable();
  await frames();
  const all = <E extends HTMLElement>(selector: string): E[] => [
    ...(fixture.nativeElement as Element).querySelectorAll<E>(selector),
  ];
  const marked = () =>
    all<HTMLElementTagNameMap['vx-menu-item']>('[multi-select] > [active]').map(({ label }) => label);
  const news = async (): Promise<unknown[]> => {
    await frames();
    return reported.splice(0);
  };
  return { form, letters, all, marked, news, stable: () => fixture.whenStable() };
}

describe('kit fields in a form', () => {
  it('report nothing when they are first drawn, written or disabled', async () => {
    const { form, all, marked, news } = await open();
    expect(await news()).toEqual([]);
    expect(marked()).toEqual(['Alpha', 'Gamma']);
    form.setValue({ name: null, query: 'x', letter: 'Alpha', letters: 'Beta' }, { emitEvent: false });
    form.disable({ emitEvent: false });
    expect(await news()).toEqual([]);
    expect(marked()).toEqual(['Beta']);
    expect(all<HTMLInputElement>('form > *').map(({ value, disabled }) => [value, disabled])).toEqual([
      ['', true],
      ['x', true],
      ['Alpha', true],
      ['Beta', true],
    ]);
  });

  it('report what is typed and cleared', async () => {
    const { form, all, news } = await open();
    const [name, query] = all('vx-input-text, vx-search');
    await userEvent.type(name!.shadowRoot!.querySelector('input')!, 'e');
    await userEvent.hover(name!);
    await userEvent.click(name!.shadowRoot!.querySelector('#clear')!);
    expect({ news: await news(), touched: form.controls.name.touched }).toEqual({
      news: [
        ['name', 'Anne'],
        ['name', ''],
      ],
      touched: false,
    });
    await userEvent.type(query!.shadowRoot!.querySelector('input')!, 'a{ArrowDown}{Enter}');
    await userEvent.click(query!.shadowRoot!.querySelector('#close')!);
    expect({ news: await news(), touched: form.controls.name.touched }).toEqual({
      news: [
        ['query', 'a'],
        ['query', 'Alpha'],
        ['query', ''],
      ],
      touched: true,
    });
  });

  it('report what is chosen, by pointer or key, upon what the form has chosen before', async () => {
    const { letters, all, marked, news, stable } = await open();
    const [one, several] = all('vx-dropdown');
    await userEvent.click(one!);
    await news();
    await userEvent.keyboard('{ArrowDown}{Enter}');
    expect(await news()).toEqual([['letter', 'Gamma']]);

    await userEvent.click(several!);
    await news();
    await userEvent.click(several!.children[1]!);
    expect(await news()).toEqual([['letters', 'Gamma,Alpha,Beta']]);
    await userEvent.click(several!.children[2]!);
    expect(await news()).toEqual([['letters', 'Alpha,Beta']]);

    letters.set([]);
    await stable();
    letters.set(['Beta', 'Delta']);
    await stable();
    expect([await news(), marked()]).toEqual([[], ['Beta']]);
  });

  it('a search asks once the user has paused, and keeps what is typed by the time that the page writes that back', async () => {
    @Component({
      imports: [kitElements],
      template: '<vx-search [value]="text()" (searched)="texts.push($event); text.set($event); type($event)" />',
    })
    class Search {
      readonly text = signal<string | undefined>('');
      readonly texts: string[] = [];
      type = (text: string): void => (text === 'ann' ? enter('anna') : undefined);
    }
    const fixture = TestBed.createComponent(Search);
    const { text, texts } = fixture.componentInstance;
    const host = fixture.nativeElement as Element;
    await fixture.whenStable();
    const input = host.querySelector('vx-search')!.shadowRoot!.querySelector('input')!;
    function enter(typed: string): void {
      input.value = typed;
      input.dispatchEvent(new InputEvent('input', { bubbles: true, composed: true }));
    }
    // All in one turn, as a busy machine would pause between real keys.
    for (const typed of ['a', 'an', 'ann']) enter(typed);
    expect(texts).toEqual([]);
    await expect.poll(() => texts).toEqual(['ann']);
    await fixture.whenStable();
    expect(input.value).toBe('anna');
    await expect.poll(() => texts).toEqual(['ann', 'anna']);

    // What the page writes by itself shows, also if it was searched for before.
    for (const written of ['', 'anna', undefined]) {
      text.set(written);
      await fixture.whenStable();
      await frames();
      expect(input.value).toBe(written ?? '');
    }
  });
});
