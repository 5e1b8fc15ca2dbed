import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { UserService } from '../../clients/user-service';
import { LoadingSpinner } from '../../state/frame/loading-spinner';
import { ContactSupportComponent } from './contact-support';

describe('contact widgets', () => {
  async function setUp(userAgent = 'Desktop', isNative = false) {
    vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
    const dialled: string[] = [];
    vi.spyOn(window, 'open').mockImplementation((address, target) => {
      dialled.push(`${target} ${address}`);
      return null;
    });
    vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
      dialled.push(this.href);
    });
    const answers: Subject<unknown>[] = [];
    vi.stubGlobal('Capacitor', { isNativePlatform: () => isNative });
    const copy = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue();
    const spinner = { show: vi.fn(), hide: vi.fn() };
    TestBed.configureTestingModule({
      providers: [
        { provide: LoadingSpinner, useValue: spinner },
        {
          provide: UserService,
          useValue: { getAllVendorOrganization: () => (answers[answers.length] = new Subject()) },
        },
      ],
    });
    const fixture = TestBed.createComponent(ContactSupportComponent);
    await fixture.whenStable();
    const find = <Tag extends 'vx-modal' | 'vx-tooltip' | 'vx-text' | 'vx-icon'>(
      selector: Tag | `${Tag}#copy-number`,
    ) => (fixture.nativeElement as HTMLElement).querySelector<HTMLElementTagNameMap[Tag]>(selector)!;
    const call = async (number?: string) => {
      fixture.componentInstance.handleContactSupportClick();
      if (number) answers.at(-1)!.next({ data: [{ phoneNumberWithCountryCode: number }] });
      await fixture.whenStable();
    };
    return { copy, spinner, answers, dialled, find, call, stable: () => fixture.whenStable() };
  }
  afterEach(() => {
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
  });

  it('shows the number on a desktop and asks for it once', async () => {
    const { spinner, answers, dialled, find, call } = await setUp();
    await call('+1 555 0100');
    expect({ isOpen: find('vx-modal').visible, text: find('vx-text').textContent?.trim(), dialled }).toEqual({
      isOpen: true,
      text: '+1 555 0100',
      dialled: [],
    });
    expect(spinner.hide).not.toHaveBeenCalled();
    answers[0]!.complete();
    expect(spinner.hide).toHaveBeenCalledOnce();
    await call();
    expect(answers).toHaveLength(1);
  });

  it.each([
    ['a phone’s browser', false, 'tel:+15550100'],
    ['the phone app', true, '_system tel:+15550100'],
  ])('dials the number just fetched in %s', async (_, isNative, address) => {
    const { dialled, find, call } = await setUp('Mozilla (iPhone)', isNative);
    await call('+15550100');
    expect({ dialled, isOpen: find('vx-modal').visible }).toEqual({ dialled: [address], isOpen: false });
  });

  it('opens nothing after a failure or without an organization, and asks again', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const { spinner, answers, find, call } = await setUp();
    await call();
    answers[0]!.error('refused');
    await call();
    answers[1]!.next({ data: [] });
    answers[1]!.complete();
    expect({ hidden: spinner.hide.mock.calls.length, isOpen: find('vx-modal').visible }).toEqual({
      hidden: 2,
      isOpen: false,
    });
    await call('+1 555 0100');
    expect(find('vx-modal').visible).toBe(true);
  });

  it('tells in its tooltip whether the number was copied', async () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    const { copy, find, call, stable } = await setUp();
    await call('+1 555 0100');
    const icon = find('vx-icon#copy-number');
    const said = async (act: () => void) => {
      act();
      await stable();
      return find('vx-tooltip').label;
    };
    expect(await said(() => {})).toBe('Copy to clipboard');
    expect(await said(() => icon.click())).toBe('Copied!');
    expect(copy).toHaveBeenCalledWith('+1 555 0100');
    expect(await said(() => icon.dispatchEvent(new Event('pointerleave')))).toBe('Copy to clipboard');
    copy.mockRejectedValueOnce(new Error('refused'));
    expect(await said(() => icon.click())).toBe('Failed to copy!');
    expect(await said(() => icon.dispatchEvent(new Event('pointerleave')))).toBe('Failed to copy!');
    expect(error).toHaveBeenCalledOnce();
  });
});
