import { Component, Directive, input, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import type { LitElement } from 'lit';
import { kitElements } from './index';
import { flag, KitProxy } from './kit-proxy';
import { KitSwitchAccessor, KitValueAccessor } from './kit-value-accessor';

class Field extends HTMLElement {
  value?: string;
  active?: boolean;
}
customElements.define('app-test-field', Field);
customElements.define('app-test-switch', class extends Field {});

@Directive({
  selector: 'app-test-field',
  hostDirectives: [{ directive: KitValueAccessor, outputs: ['userChange'] }],
})
class FieldProxy extends KitProxy<Field> {
  readonly value = input<string>();
}

@Directive({
  selector: 'app-test-switch',
  hostDirectives: [{ directive: KitSwitchAccessor, outputs: ['userChange'] }],
})
class SwitchProxy extends KitProxy<Field> {
  readonly active = input(false, { transform: flag });
}

@Component({
  selector: 'app-test-page',
  imports: [kitElements, ReactiveFormsModule, FieldProxy, SwitchProxy],
  template: `
    <vx-button [label]="label()" disabled />
    <vx-icon icon="edit" [button]="true" />
    <vx-modal [modalHeight]="height()" />
    <app-test-field [formControl]="control" />
    <app-test-switch [active]="on()" (userChange)="changes.push($event)" />
  `,
})
class Page {
  readonly label = signal('Save');
  readonly height = signal<string | undefined>(undefined);
  readonly control = new FormControl<string | null>(null);
  readonly on = signal(false);
  readonly changes: boolean[] = [];
}

async function open() {
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const find = <E extends Element>(tag: string): E => (fixture.nativeElement as Element).querySelector<E>(tag) as E;
  return { page: fixture.componentInstance, find, stable: () => fixture.whenStable() };
}

it('the kit inserts only global rules that the oldest browsers know: one that they refuse would end the program', () => {
  const { cssRules } = document.querySelector<HTMLStyleElement>('#vx-global')!.sheet!;
  const kinds = new Set([...cssRules].map(({ constructor }) => constructor.name));
  expect([...kinds].sort()).toEqual(['CSSMediaRule', 'CSSStyleRule', 'CSSSupportsRule']);
  expect(getComputedStyle(document.documentElement).getPropertyValue('--vx-safe-bottom')).toBe('0px');
});

it.each([
  ['<vx-access-bar label="Orvanta"></vx-access-bar>', '.logo', '.label', 12],
  ['<vx-splash-screen label="Orvanta"><p style="margin: 0">Login</p></vx-splash-screen>', '.label', 'p', 32],
  ['<vx-splash-screen label="Orvanta" version="1.0"></vx-splash-screen>', '.label', '.line', 8],
])('Firefox before 121, which drops rules with :has(), keeps distances: %s', async (markup, part, next, distance) => {
  document.body.innerHTML = markup;
  const element = document.body.firstElementChild as LitElement;
  await element.updateComplete;
  const root = element.shadowRoot!;
  for (const sheet of root.adoptedStyleSheets) {
    for (const rule of [...sheet.cssRules].filter(({ cssText }) => cssText.includes(':has('))) {
      sheet.deleteRule([...sheet.cssRules].indexOf(rule));
    }
  }
  const box = (name: string) => (root.querySelector(name) ?? element.querySelector(name))!.getBoundingClientRect();
  expect(Math.max(box(next).left - box(part).right, box(next).top - box(part).bottom)).toBe(distance);
});

describe('the bindings of kit elements', () => {
  it('hand typed values over as properties', async () => {
    const { page, find, stable } = await open();
    const button = find<HTMLElementTagNameMap['vx-button']>('vx-button');
    expect(button).toMatchObject({ label: 'Save', disabled: true });
    expect(find<HTMLElement>('vx-icon').tabIndex).toBe(0);
    page.label.set('Send');
    await stable();
    expect(button.label).toBe('Send');
  });

  it('leave a property at its default while nothing is given', async () => {
    const { page, find, stable } = await open();
    const dialog = find<HTMLElementTagNameMap['vx-modal']>('vx-modal');
    expect(dialog.modalHeight).toBe('30rem');
    page.height.set('9rem');
    await stable();
    expect(dialog.modalHeight).toBe('9rem');
    page.height.set(undefined);
    await stable();
    expect(dialog.modalHeight).toBe('30rem');
  });

  it('report to a form only what the user has changed', async () => {
    const { page, find } = await open();
    const field = find<Field>('app-test-field');
    const reported: unknown[] = [];
    page.control.valueChanges.subscribe((value) => reported.push(value));
    const type = (value: string | undefined, event = new Event('value-changed')): void => {
      field.value = value;
      field.dispatchEvent(event);
    };
    type(undefined);
    type('a');
    type('a');
    field.append(document.createElement('input'));
    field.value = 'b';
    field.firstElementChild?.dispatchEvent(new Event('value-changed', { bubbles: true }));
    expect(reported).toEqual(['a']);

    page.control.setValue(null, { emitEvent: false });
    expect(field.value).toBe('');
    field.dispatchEvent(new Event('value-changed'));
    expect(reported).toEqual(['a']);

    expect(page.control.touched).toBe(false);
    field.dispatchEvent(new Event('blur'));
    expect(page.control.touched).toBe(true);
  });

  it('tell the page of switches only when the user has flipped them', async () => {
    const { page, find, stable } = await open();
    const element = find<Field>('app-test-switch');
    page.on.set(true);
    await stable();
    element.dispatchEvent(new Event('active-changed'));
    expect({ active: element.active, changes: page.changes }).toEqual({ active: true, changes: [] });
    element.active = false;
    element.dispatchEvent(new Event('active-changed'));
    expect(page.changes).toEqual([false]);
  });
});
