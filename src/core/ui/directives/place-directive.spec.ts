/*
 * Navigates a real router between addresses and reads which of three links carry the mark. Menu is
 * also the component of the routes, but it has no outlet, so the links of the fixture are the only
 * ones.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { PlaceDirective } from './place-directive';

@Component({
  imports: [PlaceDirective],
  template: `
    <a appPlace="manageprocess"></a>
    <a appPlace="manageprocess/tags"></a>
    <a [appPlace]="['manage', 'settings']"></a>
  `,
})
class Menu {}

it('marks the entries of the open page, also after a press that has led nowhere', async () => {
  const page = { children: [], component: Menu };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'user/administrator/closed', ...page, canActivate: [() => false] },
        { path: '**', ...page },
      ]),
    ],
  });
  const router = TestBed.inject(Router);
  const fixture = TestBed.createComponent(Menu);
  const entries = [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement & { active?: boolean }>('a')];
  const marked = async (address: string): Promise<string> => {
    await router.navigateByUrl(`/user/administrator/${address}`);
    await fixture.whenStable();
    // One digit for each link, so '110' means that the first two are marked. A link never set
    // would give NaN.
    return entries.map(({ active }) => Number(active)).join('');
  };
  expect(await marked('manageprocess/tags?x=1')).toBe('110');
  // Setting the mark by hand imitates a press on the third link. The guard then refuses the first
  // address, and the second is already open, so the page stays the same and the mark has to go
  // both times.
  for (const address of ['closed', 'manageprocess/tags?x=1']) {
    entries[2]!.active = true;
    expect(await marked(address)).toBe('110');
  }
  expect(await marked('manageprocess')).toBe('100');
  // The third link has two addresses, and one that matches is enough.
  expect(await marked('settings')).toBe('001');
});
