import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { HistoryNavigationService } from './history-navigation-service';
import { PhoneContainer } from './platform/phone-container';

it('leads home, and the phone out of the app, where no page lies before', async () => {
  const leave = vi.fn();
  let press: (() => void) | undefined;
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      { provide: PhoneContainer, useValue: { leave, onBack: (listener: () => void) => (press = listener) } },
    ],
  });
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/notifications');
  const navigation = vi.spyOn(window, 'navigation', 'get').mockReturnValue({ canGoBack: false } as Navigation);
  const history = TestBed.inject(HistoryNavigationService);
  history.followDevice();
  press!();
  expect(leave).toHaveBeenCalledOnce();
  history.back();
  await vi.waitFor(() => expect(router.url).toBe('/'));
  navigation.mockRestore();
});
