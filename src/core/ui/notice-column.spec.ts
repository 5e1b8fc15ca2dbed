import { Component, inject, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { userEvent } from 'vitest/browser';
import { safeWindow } from '../../kit/overlays/placement/surroundings';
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
    <notification-element isVisible label="Error" type="error" [message]="fault()" [occurrence]="attempt()" />
  `,
})
class Page {
  readonly notices = inject(VxuiNotificationService);
  readonly fault = signal('');
  readonly attempt = signal(0);

  save(): void {
    this.attempt.update((attempt) => attempt + 1);
    this.fault.set('No date');
  }
}

@Component({
  imports: [NoticeColumnComponent, NotificationElementComponent],
  template: `
    <app-notice-column />
    @for (step of steps; track step) {
      <notification-element
        label="Success"
        [ok]="step.ok"
        [isVisible]="step.times() > 0"
        [message]="step.message"
        [occurrence]="step.times()"
        (closeNotification)="done.push(step.message)"
      />
    }
  `,
})
class Steps {
  readonly steps = [
    { message: 'Deleted', ok: 'reads', times: signal(0) },
    { message: 'Ordered', ok: 'leaves', times: signal(0) },
    { message: 'Assigned', ok: undefined, times: signal(0) },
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
    fault.set('No time');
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
    steps[index].times.update((times) => times + 1);
    await fixture.whenStable();
    const items = (fixture.nativeElement as HTMLElement).querySelectorAll('vx-notification-item > div');
    seen.push([...items].map((item) => item.textContent).join(' '));
  }
  expect(seen).toEqual(['Deleted', 'Ordered', 'Assigned Ordered', 'Deleted Ordered']);
  expect(done).toEqual(['Deleted']);
});
