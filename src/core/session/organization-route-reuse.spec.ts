import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouteReuseStrategy, RouterOutlet } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { OrganizationRouteReuse } from './organization-route-reuse';
import { naming } from '../state/frame/opened-record';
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

it('keeps the frame when a list names its record while a change of organization is under way', async () => {
  built = 0;
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: 'user', component: Frame, children: [{ path: 'list', component: Page }] }]),
      { provide: RouteReuseStrategy, useExisting: OrganizationRouteReuse },
    ],
  });
  const { tab } = TestBed.inject(StoredState);
  tab.set('vendorId', 'abc-1');
  const harness = await RouterTestingHarness.create('/user/list');
  tab.set('vendorId', 'def-2');
  await TestBed.inject(Router).navigateByUrl('/user/list?request=1', { info: naming });
  expect(built).toBe(1);
  // The change has succeeded, and opens its pages.
  await harness.navigateByUrl('/user/list?request=2');
  expect(built).toBe(2);
  tab.clear();
});
