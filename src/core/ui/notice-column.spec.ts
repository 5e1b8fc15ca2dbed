import { Component, inject, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { userEvent } from 'vitest/browser';
import { VxuiNotificationService } from '../state/frame/vxui-notification-service';
import { NoticeColumnComponent } from './notice-column';
import { NotificationElementComponent } from './notification-element';

@Component({
  selector: 'app-test-page',
  imports: [NoticeColumnComponent, NotificationElementComponent],
  template: `
    <app-notice-column />
    <div style="padding-top: 8rem">
      <input />
      <button type="button" id="save" (click)="save()"><b>Save</b></button>
      <button type="button" id="cancel">Cancel</button>
      <span role="button" aria-disabled="true" id="off">Add</span>
    </div>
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

describe('notices', () => {
  let fixture: ComponentFixture<Page>;
  let page: HTMLElement;
  const shown = async (): Promise<string[]> => {
    await fixture.whenStable();
    return [...page.querySelectorAll('vx-notifications > vx-notification-item')].map((item) => item.textContent.trim());
  };
  const press = async (id: string): Promise<string[]> => {
    await userEvent.click(page.querySelector(`#${id}`)!);
    return shown();
  };

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [provideRouter([{ path: '**', children: [] }])] });
    fixture = TestBed.createComponent(Page);
    page = fixture.nativeElement as HTMLElement;
    document.body.append(page);
    await fixture.whenStable();
  });
  afterEach(() => page.remove());

  it('stand in one column, the newest first, and go with their attempt', async () => {
    const { notices, fault } = fixture.componentInstance;
    expect(await press('save')).toEqual(['No date']);
    notices.showCustomNotification({ label: 'Update', messages: ['Installing'] });
    await userEvent.type(page.querySelector('input')!, 'Late shift only');
    expect(await shown()).toEqual(['Installing', 'No date']);
    fault.set('');
    expect(await press('save')).toEqual(['No network', 'Installing']);
    expect(await press('cancel')).toEqual(['Installing']);
    expect(await press('save')).toEqual(['Saved', 'Installing']);
    page.querySelector<HTMLElement>('#off')!.click();
    expect(await shown()).toEqual(['Saved', 'Installing']);
    expect(await press('cancel')).toEqual(['Installing']);
  });

  it('can be read when something else is pressed or typed just then', async () => {
    const { notices } = fixture.componentInstance;
    notices.showErrorNotification('Not accepted');
    notices.showSuccessNotification('Saved');
    await shown();
    await userEvent.type(page.querySelector('input')!, 'a');
    expect(await shown()).toEqual(['Saved', 'Not accepted']);
    await expect.poll(shown, { timeout: 3000 }).toEqual(['Not accepted']);
    expect(await press('cancel')).toEqual([]);
  });

  it('can be read on the page to which their step has led at once', async () => {
    const router = TestBed.inject(Router);
    await router.navigateByUrl('/assignment');
    fixture.componentInstance.notices.showErrorNotification('Not there');
    await router.navigateByUrl('/list');
    expect(await shown()).toEqual(['Not there']);
  });
});
