import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { UtilsService } from './utils-service';

describe('UtilsService', () => {
  let utils: UtilsService;
  let http: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    utils = TestBed.inject(UtilsService);
    http = TestBed.inject(HttpTestingController);
  });

  it.each<[string, () => Observable<unknown>]>([
    [
      '/user/api/assets?fileName=order-form-template.json&folderName=json',
      () => utils.getDefaultData('order-form-template'),
    ],
    [
      '/user/api/assets?fileName=ReadMeOSS.html&folderName=ReadMeOSS',
      () => utils.getHtmlAsset('ReadMeOSS', 'ReadMeOSS'),
    ],
    ['/user/api/assets?fileName=country-list.json&folderName=json', () => utils.getCountryList('test')],
    ['/user/api/assets?fileName=country-list.prod.json&folderName=json', () => utils.getCountryList('prod')],
    [
      '/user/api/assets?fileName=country-list.orvanta-prod.json&folderName=json',
      () => utils.getCountryList('orvanta-prod'),
    ],
    ['assets/version/versioninfo.txt', () => utils.getApplicationVersionInformation()],
    ['/version/backend', () => utils.getBackendApplicationVersionInformation()],
  ])('reads %s', (address, read) => {
    read().subscribe();
    expect(http.expectOne(() => true).request.urlWithParams.replace(location.origin, '')).toBe(address);
  });

  it('asks for the countries until it has them', () => {
    vi.useFakeTimers();
    const read = vi.fn();
    utils.getDialCodes().subscribe(read);
    http.expectOne(() => true).flush('', { status: 500, statusText: 'Down' });
    vi.advanceTimersByTime(30_000);
    http.expectOne(() => true).flush([['+49', '+1', '+7', '+1'].map((dial_code) => ({ dial_code })), []]);
    expect(read).toHaveBeenCalledExactlyOnceWith(['+1', '+7', '+49']);
    vi.useRealTimers();
  });

  it.each(['../json/secret', 'a/b', 'a.b', ''])('asks for no document named "%s"', (name) => {
    const failed = vi.fn();
    utils.getHtmlAsset(name, name).subscribe({ error: failed });
    expect(failed).toHaveBeenCalledOnce();
    http.expectNone(() => true);
  });
});
