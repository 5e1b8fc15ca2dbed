import { Location } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { UnsavedChangesCheckService } from '../../core/state/editing/unsaved-changes-check-service';
import { askBeforeLoss } from '../../core/state/editing/unsaved-work';
import { type LoggedInUser, StoredState } from '../../core/stored/stored-state';
import '../../kit/overlays/drawer/vx-drawer';
import { UnsavedChangesGuard } from './unsaved-changes-guard';

@Component({ template: '' })
class Form {
  constructor() {
    askBeforeLoss(() => true);
  }
}

@Component({ template: '' })
class List {}

describe('UnsavedChangesGuard', () => {
  let router: Router;
  let isAsked: () => boolean;
  let answer: (isLeaving: boolean) => void;

  beforeEach(async () => {
    const children = [
      { path: 'form', component: Form },
      { path: 'narrow', canActivate: [() => inject(Router).parseUrl('/list')], children: [] },
      { path: '**', component: List },
    ];
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '', canDeactivate: [UnsavedChangesGuard], runGuardsAndResolvers: 'always', children }]),
        { provide: StoredState, useValue: { user: signal({} as LoggedInUser) } },
      ],
    });
    router = TestBed.inject(Router);
    router.setUpLocationChangeListener();
    const check = TestBed.inject(UnsavedChangesCheckService);
    isAsked = check.isAsking;
    answer = (isLeaving) => check.answer(isLeaving);
    await RouterTestingHarness.create('/list');
    await router.navigateByUrl('/form');
  });

  it.each([
    [false, '/form'],
    // The next page sends the user on, who is not asked once more.
    [true, '/list'],
  ])('asks on the way to another page; "Ok": %s leads to %s', async (isLeaving, address) => {
    const end = router.navigateByUrl('/narrow');
    await vi.waitFor(() => expect(isAsked()).toBe(true));
    answer(isLeaving);
    await end;
    expect([router.url, isAsked()]).toEqual([address, false]);
  });

  it('asks on the way to another record of the page, too', async () => {
    void router.navigateByUrl('/form?request=1');
    await vi.waitFor(() => expect(isAsked()).toBe(true));
    answer(false);
  });

  it('closes what is open when the browser goes back, but not on the way by a link', async () => {
    const end = router.navigateByUrl('/list?request=1');
    await vi.waitFor(() => expect(isAsked()).toBe(true));
    answer(true);
    await end;
    const drawer = document.body.appendChild(document.createElement('vx-drawer'));
    drawer.visible = true;
    await drawer.updateComplete;
    TestBed.inject(Location).back();
    await vi.waitFor(() => expect(drawer.visible).toBe(false));
    expect(router.url).toBe('/list?request=1');
    drawer.visible = true;
    await drawer.updateComplete;
    await router.navigateByUrl('/reports');
    expect([router.url, drawer.visible]).toEqual(['/reports', true]);
    drawer.remove();
  });
});
