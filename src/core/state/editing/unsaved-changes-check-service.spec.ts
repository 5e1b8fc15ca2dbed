import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type CanDeactivateFn, provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { UnsavedChangesCheckService, type UnsavedChangesModalItem } from './unsaved-changes-check-service';

@Component({ selector: 'app-test-page', template: '' })
class Page {}

const ask: CanDeactivateFn<Page> = (_page, _route, from, to) =>
  inject(UnsavedChangesCheckService).confirm(to.url, from.url);

describe('UnsavedChangesCheckService', () => {
  let check: UnsavedChangesCheckService;
  let router: Router;
  let questions: readonly UnsavedChangesModalItem[];

  /** Every page here has unsaved changes. */
  beforeEach(async () => {
    const routes = ['tags', 'users', 'reports'].map((path) => ({ path, component: Page, canDeactivate: [ask] }));
    TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
    check = TestBed.inject(UnsavedChangesCheckService);
    router = TestBed.inject(Router);
    check.modalItems$.subscribe((items) => (questions = items));
    await RouterTestingHarness.create('/users');
  });

  const answer = (isLeaving: boolean) => {
    const [question] = questions;
    if (!question) throw new Error('Nothing was asked.');
    check.clearModalItem(question, isLeaving);
  };

  it('lets a page be left after "Ok", and asks again on the next one', async () => {
    await router.navigateByUrl('/tags?x=1', { info: 'the tag to open' });
    expect([router.url, questions.length]).toEqual(['/users', 1]);
    answer(true);
    await vi.waitFor(() => expect(router.url).toBe('/tags?x=1'));
    expect(router.lastSuccessfulNavigation()?.extras.info).toBe('the tag to open');

    await router.navigateByUrl('/reports');
    expect([router.url, questions.length]).toEqual(['/tags?x=1', 1]);
  });

  it('asks once when the next page sends the user on', async () => {
    const home = () => inject(Router).parseUrl('/tags');
    router.resetConfig([...router.config, { path: 'narrow', component: Page, canActivate: [home] }]);
    await router.navigateByUrl('/narrow');
    answer(true);
    await vi.waitFor(() => expect(router.url).toBe('/tags'));
    expect(questions).toHaveLength(0);
  });

  it('settles all questions with one answer, which holds for the last address', async () => {
    await router.navigateByUrl('/tags');
    await router.navigateByUrl('/reports');
    expect(questions).toHaveLength(2);
    answer(true);
    expect(questions).toHaveLength(0);
    await vi.waitFor(() => expect(router.url).toBe('/reports'));
  });

  it('forgets the permission when the repeated navigation leads nowhere', async () => {
    await router.navigateByUrl('/tags');
    router.resetConfig([{ path: 'users', component: Page }]);
    const failed = vi.spyOn(router, 'navigateByUrl').mockResolvedValueOnce(false);
    answer(true);
    await vi.waitFor(() =>
      expect({ failed: failed.mock.calls.length, leaveUnsavedChanges: check.leaveUnsavedChanges }).toEqual({
        failed: 1,
        leaveUnsavedChanges: false,
      }),
    );
    failed.mockRestore();
    expect(check.confirm('/tags', '/users')).toBe(false);
  });

  it('marks the tab of the page that stays open after "Cancel"', async () => {
    const tabs = document.createElement('div');
    tabs.innerHTML =
      '<vx-tab-item id="Users"></vx-tab-item><vx-tab-item id="tags" active></vx-tab-item><vx-tab-item active></vx-tab-item>';
    document.body.append(tabs);
    await router.navigateByUrl('/tags');
    answer(false);
    const marks = () => [...tabs.children].map((tab) => tab.getAttribute('active'));
    await vi.waitFor(() => expect(marks()).toEqual(['true', null, '']));
    expect([router.url, questions.length]).toEqual(['/users', 0]);
    tabs.remove();
  });
});
