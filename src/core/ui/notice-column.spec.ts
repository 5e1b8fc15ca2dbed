import { Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type NoticeItem, VxuiNotificationService } from '../state/frame/vxui-notification-service';
import { NoticeColumnComponent } from './notice-column';
import { NotificationElementComponent } from './notification-element';

@Component({
  selector: 'app-test-page',
  imports: [NoticeColumnComponent, NotificationElementComponent],
  template: `
    <app-notice-column />
    <button type="button" id="save" (click)="save()"><b>Save</b></button>
    <button type="button" id="other">Other</button>
    <notification-element isVisible label="Error" type="error" [message]="fault()" [occurrence]="attempt()" />
  `,
})
class Page {
  readonly notices = inject(VxuiNotificationService);
  readonly fault = signal('');
  readonly attempt = signal(0);

  save(): void {
    const attempt = this.attempt() + 1;
    this.attempt.set(attempt);
    if (attempt === 1) this.fault.set('No date');
    if (attempt === 2) this.notices.showErrorNotification('No network');
    if (attempt === 3) this.notices.showSuccessNotification('Saved');
  }
}

it('lists all notices in one column, the newest first, and lets an error go with the next attempt', async () => {
  const fixture = TestBed.createComponent(Page);
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  const press = async (id: string): Promise<string[]> => {
    page.querySelector<HTMLElement>(`#${id}`)!.click();
    await fixture.whenStable();
    return [...page.querySelectorAll('vx-notifications > vx-notification-item')].map((item) => item.textContent.trim());
  };
  await fixture.whenStable();
  expect(await press('save')).toEqual(['No date']);
  fixture.componentInstance.notices.showSuccessNotification('Connected');
  expect(await press('other')).toEqual(['Connected', 'No date']);
  fixture.componentInstance.fault.set('');
  expect(await press('save')).toEqual(['No network', 'Connected']);
  expect(await press('other')).toEqual(['No network', 'Connected']);
  expect(await press('save b')).toEqual(['Saved', 'Connected']);
  page.remove();
});

it('leaves the room of the notices free for them, and what has the focus in sight', async () => {
  const fixture = TestBed.createComponent(Page);
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  const scroller = page.appendChild(document.createElement('div'));
  scroller.style.cssText = 'position: fixed; inset: 0 0 var(--vx-safe-bottom, 0px); overflow: auto';
  scroller.innerHTML = '<div style="height: 2000px"></div><button></button><div style="height: 2000px"></div>';
  const field = scroller.querySelector('button')!;
  field.focus();
  field.scrollIntoView({ block: 'end' });
  const { notices } = fixture.componentInstance;
  const free = () => parseFloat(getComputedStyle(document.documentElement).getPropertyValue('--vx-safe-bottom'));
  notices.showErrorNotification('No network');
  await fixture.whenStable();
  const bar = page.querySelector('vx-notifications')!;
  await expect.poll(() => free() > 30 && free() === bar.offsetHeight).toBe(true);
  expect(bar.getBoundingClientRect().bottom).toBe(window.innerHeight);
  expect(field.getBoundingClientRect().bottom).toBeLessThanOrEqual(bar.getBoundingClientRect().top);
  notices.clearNotificationItem(notices.column()[0] as NoticeItem);
  await expect.poll(free).toBe(0);
  page.remove();
});
