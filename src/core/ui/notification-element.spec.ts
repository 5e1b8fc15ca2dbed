import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { errorNotice, NotificationModel, successNotice } from '../state/frame/notification-element-settings';
import { NotificationElementComponent } from './notification-element';

@Component({
  selector: 'app-test-page',
  imports: [NotificationElementComponent],
  template: '<notification-element [notice]="notice()" (closeNotification)="closed = closed + 1" />',
})
class TestPage {
  readonly notice = signal(new NotificationModel());
  closed = 0;
}

describe('notification-element', () => {
  async function setUp() {
    const fixture = TestBed.createComponent(TestPage);
    const element = fixture.nativeElement as HTMLElement;
    document.body.append(element);
    const page = fixture.componentInstance;
    const card = () => element.querySelector('vx-notification-item')!;
    /** Hands a notice over and answers what the user then reads. */
    const shown = async (notice = page.notice()) => {
      page.notice.set(notice);
      await fixture.whenStable();
      const visible = element.querySelector<HTMLElementTagNameMap['vx-notification-item']>('[visible]');
      if (!visible) return null;
      return `${visible.id.split('-').pop()} ${visible.getAttribute('type')}: ${visible.message ?? element.innerText.trim()}`;
    };
    return { page, card, shown };
  }
  afterEach(() => document.body.replaceChildren());

  it('shows a success until it is confirmed', async () => {
    const { page, card, shown } = await setUp();
    expect(await shown(successNotice('Request created', undefined, 'r-17'))).toBe(
      'success confirmation: Request created',
    );
    expect([card().getAttribute('hiddentext'), card().querySelector('#hiddentext')!.textContent]).toEqual([
      'r-17',
      'r-17',
    ]);
    card().querySelector('vx-button')!.click();
    expect({ shown: await shown(), closed: page.closed }).toEqual({ shown: null, closed: 1 });
    expect(await shown(successNotice('Request changed'))).toBe('success confirmation: Request changed');
  });

  it('shows the same error again after the user has closed it', async () => {
    const { page, card, shown } = await setUp();
    const failed = errorNotice('Sorry, this is full');
    expect(await shown(failed)).toBe('failure error: Sorry, this is full');
    card().shadowRoot!.querySelector<HTMLElement>('vx-icon[button]')!.click();
    expect({ shown: await shown(), closed: page.closed }).toEqual({ shown: null, closed: 0 });
    expect(await shown({ ...failed })).toBe('failure error: Sorry, this is full');
  });

  it('shows nothing without label or message, and nothing while it is hidden', async () => {
    const { card, shown } = await setUp();
    const saved = successNotice('Saved');
    for (const missing of [{ notificationLabel: '' }, { notificationMsg: '' }, { notificationFlg: false }]) {
      await shown({ ...saved, ...missing });
      expect(card()).toBeNull();
    }
    expect(await shown(saved)).toBe('success confirmation: Saved');
  });
});
