import { ApplicationRef, Component, ErrorHandler, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LoadingSpinner } from './loading-spinner';

const labels = () =>
  [...document.querySelectorAll('body > #global-spinner > vx-spinner[overlay]')].map((each) =>
    each.getAttribute('label'),
  );

@Component({ template: '{{ text() }}' })
class PageComponent {
  readonly state = signal('offered');

  text(): string {
    if (this.state() === 'broken') throw new Error('Broken');
    return this.state();
  }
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

it('never stays over a page that cannot be drawn', async () => {
  const handleError = vi.fn();
  TestBed.configureTestingModule({
    rethrowApplicationErrors: false,
    providers: [{ provide: ErrorHandler, useValue: { handleError } }],
  });
  const spinner = TestBed.inject(LoadingSpinner);
  const page = TestBed.inject(ApplicationRef).bootstrap(PageComponent, document.createElement('div'));
  spinner.show();
  spinner.hide();
  page.instance.state.set('broken');
  await expect.poll(() => handleError.mock.calls.length).toBe(1);
  await expect.poll(labels, { timeout: 2000 }).toEqual([]);
});
