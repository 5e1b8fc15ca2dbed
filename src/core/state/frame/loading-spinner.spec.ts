import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LoadingSpinner } from './loading-spinner';

const labels = () =>
  [...document.querySelectorAll('body > #global-spinner > vx-spinner[overlay]')].map((each) =>
    each.getAttribute('label'),
  );

@Component({ template: '{{ state() }}' })
class PageComponent {
  readonly state = signal('offered');
}

it('shows one spinner, with the first label, until the page shows what has come of the wait', async () => {
  const spinner = TestBed.inject(LoadingSpinner);
  const fixture = TestBed.createComponent(PageComponent);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  spinner.show();
  spinner.show('Updating');
  expect(labels()).toEqual(['Loading']);
  spinner.hide();
  spinner.hide();
  fixture.componentInstance.state.set('accepted');
  expect(labels()).toEqual(['Loading']);
  await fixture.whenStable();
  expect([page.textContent, labels()]).toEqual(['accepted', []]);

  spinner.show();
  spinner.hide();
  spinner.show('Filtering');
  await fixture.whenStable();
  expect(labels()).toEqual(['Filtering']);
  spinner.hide();
});
