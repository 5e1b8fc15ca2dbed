import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, RouteReuseStrategy, RouterOutlet } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { OrganizationRouteReuse } from './organization-route-reuse';
import { StoredState } from '../stored/stored-state';

let built = 0;

@Component({ selector: 'app-test-frame', imports: [RouterOutlet], template: '<router-outlet />' })
class Frame {
  readonly number = ++built;
}

@Component({ selector: 'app-test-page', template: '' })
class Page {}

it.each(['abc-1', null])('builds the frame anew only after a change of organization, begun with %s', async (first) => {
  built = 0;
  const children = ['a', 'b', 'c', 'd'].map((path) => ({ path, component: Page }));
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: 'user', component: Frame, children }]),
      { provide: RouteReuseStrategy, useExisting: OrganizationRouteReuse },
    ],
  });
  const { tab } = TestBed.inject(StoredState);
  const harness = await RouterTestingHarness.create();
  const frames: number[] = [];
  for (const [page, vendorId] of [
    ['a', first],
    ['b', 'abc-1'],
    ['c', 'def-2'],
    ['d', 'def-2'],
  ] as const) {
    if (vendorId) {
      tab.set('Vendors', [{ organizationId: 'ABC-1' }, { organizationId: 'DEF-2' }]);
      tab.set('vendorId', vendorId);
    }
    frames.push((await harness.navigateByUrl(`/user/${page}`, Frame)).number);
  }
  expect(frames).toEqual([1, 1, 2, 2]);
  tab.clear();
});
