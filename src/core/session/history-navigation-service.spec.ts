import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { HistoryNavigationService } from './history-navigation-service';

@Component({ template: '' })
class Page {}

describe('HistoryNavigationService', () => {
  it('goes back page by page, and to the start from the first one', async () => {
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'moved', redirectTo: 'requests' },
          { path: '**', component: Page },
        ]),
      ],
    });
    const router = TestBed.inject(Router);
    const history = TestBed.inject(HistoryNavigationService);
    history.listen();
    history.listen();
    for (const page of ['/dashboard', '/moved', '/profile']) await router.navigateByUrl(page);

    for (const expected of ['/requests', '/dashboard', '/']) {
      history.back();
      await vi.waitFor(() => expect(router.url).toBe(expected));
    }
  });
});
