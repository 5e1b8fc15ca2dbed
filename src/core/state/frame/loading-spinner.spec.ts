import { TestBed } from '@angular/core/testing';
import { LoadingSpinner } from './loading-spinner';

it('shows one spinner, with the first label, until it is hidden once', () => {
  const spinner = TestBed.inject(LoadingSpinner);
  spinner.show();
  spinner.show('Updating');
  const spinners = document.querySelectorAll('body > #global-spinner > vx-spinner[overlay]');
  expect([...spinners].map((spinner) => spinner.getAttribute('label'))).toEqual(['Loading']);
  spinner.hide();
  spinner.hide();
  expect(document.getElementById('global-spinner')).toBeNull();
});
