import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ComponentWrapperComponent } from './component-wrapper';
import type { PageState } from '../state/frame/page-state';

let created = 0;

@Component({ selector: 'app-test-content', template: '<span tabindex="0">content</span>' })
class TestContent {
  readonly number = ++created;
}

@Component({
  selector: 'app-test-page',
  imports: [ComponentWrapperComponent, TestContent],
  template: `<app-component-wrapper [state]="state()"><app-test-content /></app-component-wrapper>`,
})
class TestPage {
  readonly state = signal<PageState>('loading');
}

it('app-component-wrapper shows the content, or that it is loading or could not be loaded', async () => {
  created = 0;
  const fixture = TestBed.createComponent(TestPage);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  const shown = async () => {
    await fixture.whenStable();
    const inPlace = element.querySelector<HTMLElement & { label?: string }>('vx-spinner, vx-empty-state');
    return inPlace?.label?.slice(0, 32) ?? element.innerText.trim();
  };
  const state = fixture.componentInstance.state;
  expect([await shown(), created]).toEqual(['Loading', 1]);
  state.set('ready');
  expect(await shown()).toBe('content');
  state.set('failed');
  expect(await shown()).toBe('We are experiencing difficulty d');
  state.set('loading');
  expect(await shown()).toBe('Loading');

  state.set('ready');
  expect([await shown(), created]).toEqual(['content', 1]);
  element.remove();
});

it('gives the focus back to the content once that is there again, unless the user has gone elsewhere', async () => {
  const fixture = TestBed.createComponent(TestPage);
  const element = fixture.nativeElement as HTMLElement;
  const other = document.createElement('input');
  document.body.append(element, other);
  const state = fixture.componentInstance.state;
  const load = async (meanwhile = () => {}) => {
    state.set('loading');
    await fixture.whenStable();
    await expect.poll(() => document.activeElement).toBe(document.body);
    meanwhile();
    state.set('ready');
    await fixture.whenStable();
    return document.activeElement;
  };
  state.set('ready');
  await fixture.whenStable();
  const inside = element.querySelector('span')!;
  inside.focus();
  expect(await load()).toBe(inside);
  expect(await load(() => other.focus())).toBe(other);
  element.remove();
  other.remove();
});
