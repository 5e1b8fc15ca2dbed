import { Component, inject, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { userEvent } from 'vitest/browser';
import { safeWindow } from '../../kit/overlays/placement/surroundings';
import { errorNotice, NotificationModel, successNotice } from '../state/frame/notification-element-settings';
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
    </div>
    <notification-element [notice]="fault()" />
  `,
})
class Page {
  readonly notices = inject(VxuiNotificationService);
  readonly fault = signal(new NotificationModel());

  save(): void {
    this.fault.set(errorNotice('No date'));
  }
}

@Component({
  imports: [NoticeColumnComponent, NotificationElementComponent],
  template: `
    <app-notice-column />
    @for (step of steps; track step) {
      <notification-element [notice]="step.notice()" [ok]="step.ok" (closeNotification)="done.push(step.message)" />
    }
  `,
})
class Steps {
  readonly steps = [
    { message: 'Deleted', ok: 'reads', notice: signal(new NotificationModel()) },
    { message: 'Ordered', ok: 'leaves', notice: signal(new NotificationModel()) },
    { message: 'Assigned', ok: undefined, notice: signal(new NotificationModel()) },
  ] as const;
  readonly done: string[] = [];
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

  it('stand in one column, the newest first, and errors until the next attempt at the same has ended', async () => {
    const { notices, fault } = fixture.componentInstance;
    expect(await press('save')).toEqual(['No date']);
    notices.showCustomNotification({ label: 'Update', messages: ['Installing'] });
    notices.showErrorNotification(['No network', 'Night shift']);
    await userEvent.type(page.querySelector('input')!, 'Late shift only');
    expect(await press('cancel')).toEqual(['No networkNight shift', 'Installing', 'No date']);
    notices.showSuccessNotification(['Saved', 'Late shift']);
    expect(await shown()).toEqual(['SavedLate shift', 'No networkNight shift', 'Installing', 'No date']);
    notices.showErrorNotification(['Refused', 'Night shift']);
    expect(await shown()).toEqual(['RefusedNight shift', 'SavedLate shift', 'Installing', 'No date']);
    fault.set(errorNotice('No time'));
    expect(await shown()).toContain('No time');
  });

  it('cover nothing: what floats or fills the window ends above them', async () => {
    const bottom = safeWindow().bottom;
    await press('save');
    const bar = page.querySelector('vx-notifications')!;
    await vi.waitFor(() => expect(bottom - safeWindow().bottom).toBeGreaterThan(30));
    expect(safeWindow().bottom).toBeCloseTo(bar.getBoundingClientRect().top, 0);
    fixture.componentInstance.notices.showSuccessNotification('Saved');
    await vi.waitFor(() => expect(safeWindow().bottom).toBeCloseTo(bar.getBoundingClientRect().top, 0));
  });

  it('belong to their page if they name nothing that can be tried again elsewhere', async () => {
    const router = TestBed.inject(Router);
    const { notices } = fixture.componentInstance;
    await router.navigateByUrl('/assignment');
    notices.showErrorNotification('Not there');
    notices.showErrorNotification(['No network', 'Night shift']);
    // Told on the way to the list.
    await router.navigateByUrl('/list');
    await router.navigateByUrl('/list?open=7');
    expect(await shown()).toEqual(['No networkNight shift', 'Not there']);
    await router.navigateByUrl('/assignment');
    expect(await shown()).toEqual(['No networkNight shift']);
  });
});

it('a success takes the place of the last, which reads anew what its "Ok" would have, unless that leaves the page', async () => {
  const fixture = TestBed.createComponent(Steps);
  const { steps, done } = fixture.componentInstance;
  const seen: string[] = [];
  for (const index of [0, 1, 2, 0] as const) {
    steps[index].notice.set(successNotice(steps[index].message));
    await fixture.whenStable();
    const items = (fixture.nativeElement as HTMLElement).querySelectorAll('vx-notification-item > div');
    seen.push([...items].map((item) => item.textContent).join(' '));
  }
  expect(seen).toEqual(['Deleted', 'Ordered', 'Assigned Ordered', 'Deleted Ordered']);
  expect(done).toEqual(['Deleted']);
});
