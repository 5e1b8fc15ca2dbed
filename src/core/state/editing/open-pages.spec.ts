import { Component, CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { OpenPages } from './open-pages';

const template = '<input /><vx-search><input type="search" /></vx-search><vx-modal><textarea></textarea></vx-modal>';

@Component({ selector: 'app-test-tags', template, schemas: [CUSTOM_ELEMENTS_SCHEMA] })
class Tags {}

@Component({ selector: 'app-test-form', template, schemas: [CUSTOM_ELEMENTS_SCHEMA] })
class Form {
  canDeactivate = () => false;
}

it.each([
  ['tags', 'input', true],
  ['tags', '[type=search]', false],
  ['tags', 'textarea', true],
  // The form itself knows what it would lose.
  ['form', 'input', false],
  ['form', 'textarea', true],
])('on the page "%s" text that is typed into %s would be lost: %s', async (path, selector, isLost) => {
  const routes = [
    { path: 'tags', component: Tags },
    { path: 'form', component: Form },
  ];
  TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
  const pages = TestBed.inject(OpenPages);
  const harness = await RouterTestingHarness.create(`/${path}`);
  const field = harness.routeNativeElement!.querySelector<HTMLInputElement>(selector)!;
  const type = (text: string): void => {
    field.value = text;
    field.dispatchEvent(new Event('input', { bubbles: true }));
  };
  type('Night');
  expect(pages.areInUse()).toBe(isLost);
  type(' ');
  expect(pages.areInUse()).toBe(false);
});

it('loses nothing that is being sent, unless it was typed on since', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([{ path: 'tags', component: Tags }])] });
  const pages = TestBed.inject(OpenPages);
  const harness = await RouterTestingHarness.create('/tags');
  const field = harness.routeNativeElement!.querySelector('textarea')!;
  const type = (text: string): void => {
    field.value = text;
    field.dispatchEvent(new Event('input', { bubbles: true }));
  };
  type('Moved away');
  const end = pages.beginSave();
  expect([pages.isTypedIn(), pages.areNeeded()]).toEqual([false, true]);
  // Some forms are cleared meanwhile, and get their texts back if they are refused.
  field.value = '';
  expect(pages.isTypedIn()).toBe(false);
  field.value = 'Moved away';
  end();
  expect(pages.isTypedIn()).toBe(true);
  pages.beginSave();
  type('Moved away yesterday');
  expect(pages.isTypedIn()).toBe(true);
});
