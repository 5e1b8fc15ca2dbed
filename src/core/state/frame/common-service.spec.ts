import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { firstValueFrom } from 'rxjs';
import { environment } from '../../environment';
import { StoredState } from '../stored/stored-state';
import { CommonService } from './common-service';
import { Overlays } from './overlays';

describe('CommonService', () => {
  let common: CommonService;
  let http: HttpTestingController;
  let stored: StoredState;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    common = TestBed.inject(CommonService);
    http = TestBed.inject(HttpTestingController);
    stored = TestBed.inject(StoredState);
  });

  afterEach(() => stored.clear());

  it.each([
    [null, 'phone'],
    [767, 'phone'],
    [768, 'tablet'],
    [1024, 'tablet'],
    [1025, 'desktop'],
  ])('lays out a window of %s pixels for a %s', (width, layout) => {
    common.screenWidth$.next(1500);
    common.screenWidth$.next(width);
    const { isMobileView, isTabView, isDesktopView } = common.screen;
    expect({ phone: isMobileView, tablet: isTabView, desktop: isDesktopView }).toEqual({
      phone: layout === 'phone',
      tablet: layout === 'tablet',
      desktop: layout === 'desktop',
    });
  });

  it('tells listeners every value, repeated ones too', () => {
    const heard: boolean[] = [];
    common.serviceRequestNotificationCloseFlag$.subscribe((value) => heard.push(value));
    common.serviceRequestNotificationCloseFlag$.next(true);
    common.serviceRequestNotificationCloseFlag$.next(true);
    expect(heard).toEqual([false, true, true]);
  });

  it('shows one spinner, with the first label, until it is hidden once', () => {
    common.showLoadingSpinner();
    common.showLoadingSpinner('Updating');
    const spinners = document.querySelectorAll('body > #global-spinner > vx-spinner[overlay]');
    expect([...spinners].map((spinner) => spinner.getAttribute('label'))).toEqual(['Loading']);
    common.hideLoadingSpinner();
    common.hideLoadingSpinner();
    expect(document.getElementById('global-spinner')).toBeNull();
  });

  it('opens drawers by id, the navigation drawer unless told otherwise, and dialogs by element', () => {
    const overlays = TestBed.inject(Overlays);
    common.showDrawer();
    common.showModal({ id: 'rejectModal' });
    common.showModal(null);
    expect([overlays.isOpen('drawer-left-mobile-1'), overlays.isOpen('rejectModal')]).toEqual([true, true]);
    common.hideDrawer();
    common.hideModal({ id: 'rejectModal' });
    expect([overlays.isOpen('drawer-left-mobile-1'), overlays.isOpen('rejectModal')]).toEqual([false, false]);
  });

  it.each([
    ['555 010 2030', false],
    ['555 0102', true],
    [5550102, true],
    ['', true],
    [null, true],
  ])('judges the blanks of the contact number %s', (value, isValid) => {
    expect(common.contactNumbervalidator(new FormControl(value))).toEqual(isValid ? null : { onlyOneSpace: true });
  });

  describe('memberships', () => {
    const vendors = [{ organizationId: 'ABC-1' }, { organizationId: 'DEF-2' }];

    async function load(answer: typeof vendors) {
      await stored.set('loggedInEmailId', 'ann@example.com');
      const outcome = firstValueFrom(common.getVendorUserDetails());
      const request = await vi.waitFor(() =>
        http.expectOne(`${environment.apiBaseUrl}/user/api/VendorUser/ann@example.com`),
      );
      request.flush({ data: { vendors: answer } });
      return outcome;
    }

    it.each([
      [null, 'abc-1'],
      ['def-2', 'def-2'],
      // The user has left the organization since.
      ['gone-3', 'abc-1'],
    ])('turn the working organization %s into %s', async (before, after) => {
      if (before) stored.tab.set('vendorId', before);
      await load(vendors);
      expect(stored.tab.get('vendorId')).toBe(after);
      expect([stored.tab.get('Vendors'), await stored.get('Vendors')]).toEqual([vendors, vendors]);
    });

    it('refuse a user without any', async () => {
      await expect(load([])).rejects.toThrow('No vendor user mapping');
      expect([stored.tab.get('vendorId'), await stored.get('Vendors')]).toEqual([null, null]);
    });

    it('have filters of their own', () => {
      expect(common.getVendorFilters()).toBeUndefined();
      stored.tab.set('vendorId', 'ABC-1');
      common.setVendorFilters({ statusList: ['Assigned'] }, 'abc-1');
      common.setVendorFilters({ statusList: [] }, 'def-2');
      expect(common.getVendorFilters()).toEqual({ statusList: ['Assigned'] });
    });
  });

  describe('copyToClipboard', () => {
    it('fails when the browser refuses, and leaves nothing behind', async () => {
      vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue(undefined as never);
      const copied: string[] = [];
      const command = vi.spyOn(document, 'execCommand').mockImplementation(() => {
        copied.push(String(getSelection()) || (document.activeElement as HTMLInputElement).value);
        return copied.length === 1;
      });
      await common.copyToClipboard('+1 555');
      await expect(common.copyToClipboard('+1 555')).rejects.toThrow();
      expect(copied).toEqual(['+1 555', '+1 555']);
      expect(document.querySelector('input')).toBeNull();
      command.mockRestore();
      vi.restoreAllMocks();
    });
  });
});
