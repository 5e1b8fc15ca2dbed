import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NotificationElementComponent } from './notification-element';

interface Notice {
  label?: string;
  message?: string;
  type?: string;
  id?: string;
}

@Component({
  selector: 'app-test-page',
  imports: [NotificationElementComponent],
  template: `
    <notification-element
      [isVisible]="isVisible()"
      [label]="notice().label"
      [message]="notice().message"
      [type]="notice().type"
      [hiddentext]="notice().id"
      [occurrence]="notice()"
      (closeNotification)="closed = closed + 1"
    />
  `,
})
class TestPage {
  readonly isVisible = signal(true);
  readonly notice = signal<Notice>({});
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
    const saved = { label: 'Success', message: 'Request created', type: 'confirmation', id: 'r-17' };
    expect(await shown(saved)).toBe('success confirmation: Request created');
    expect([card().getAttribute('hiddentext'), card().querySelector('#hiddentext')!.textContent]).toEqual([
      'r-17',
      'r-17',
    ]);
    card().querySelector('vx-button')!.click();
    expect({ shown: await shown(), closed: page.closed }).toEqual({ shown: null, closed: 1 });
    expect(await shown({ ...saved, message: 'Request changed' })).toBe('success confirmation: Request changed');
  });

  it('shows the same error again after the user has closed it', async () => {
    const { page, card, shown } = await setUp();
    const failed = { label: 'Error', message: 'Sorry, this is full', type: 'Error' };
    expect(await shown(failed)).toBe('failure error: Sorry, this is full');
    card().shadowRoot!.querySelector<HTMLElement>('vx-icon[button]')!.click();
    expect({ shown: await shown(), closed: page.closed }).toEqual({ shown: null, closed: 0 });
    expect(await shown({ ...failed })).toBe('failure error: Sorry, this is full');
  });

  it('shows nothing without label or message, and nothing while it is hidden', async () => {
    const { page, card, shown } = await setUp();
    expect(await shown({ label: '', message: 'Saved' })).toBeNull();
    expect(await shown({ label: 'Success', message: '' })).toBeNull();
    page.isVisible.set(false);
    await shown({ label: 'Success', message: 'Saved' });
    expect(card()).toBeNull();
    page.isVisible.set(true);
    expect(await shown()).toBe('success null: Saved');
  });
});
