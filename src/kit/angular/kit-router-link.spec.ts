import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouterLink } from '@angular/router';
import { kitElements } from '.';

@Component({
  imports: [RouterLink, kitElements],
  template: `
    <vx-button label="Button" routerLink="/button" />
    <vx-card label="Card" routerLink="/card" />
    <vx-icon icon="edit" button routerLink="/icon" />
    <vx-menu-item label="Menu item" routerLink="/menu-item" />
    <vx-tab-item label="Tab" routerLink="/tab-item" />
  `,
})
class LinksComponent {}

it('leaves it to the router to open its pages', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([{ path: '**', children: [] }])] });
  const fixture = TestBed.createComponent(LinksComponent);
  await fixture.whenStable();
  const router = TestBed.inject(Router);
  const { origin, pathname } = location;
  for (const name of ['button', 'card', 'icon', 'menu-item', 'tab-item']) {
    // An element that followed the address itself would end this very page.
    (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>(`vx-${name}`)!.click();
    await vi.waitFor(() => expect(router.url).toBe(`/${name}`));
  }
  expect(location.origin + location.pathname).toBe(origin + pathname);
});
