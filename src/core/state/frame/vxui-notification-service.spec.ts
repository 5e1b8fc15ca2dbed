import { HttpErrorResponse } from '@angular/common/http';
import { type NoticeItem, VxuiNotificationService } from './vxui-notification-service';

describe('VxuiNotificationService', () => {
  let notices: VxuiNotificationService;
  let lists: (readonly NoticeItem[])[];

  beforeEach(() => {
    notices = new VxuiNotificationService();
    lists = [];
    notices.notificationItems$.subscribe((items) => lists.push(items));
  });

  it('lists successes, which close themselves, and errors, which stay', () => {
    notices.showSuccessNotification('Saved');
    notices.showErrorNotification('Not saved');
    notices.showErrorNotification(new HttpErrorResponse({ error: { errorMessage: 'Taken' } }), 'Sorry', 'short');
    expect(lists.at(-1)).toEqual([
      { messages: ['Saved'], label: 'Success', duration: 'long', type: 'confirmation', visible: true },
      { messages: ['Not saved'], label: 'Error', duration: '', type: 'error', visible: true },
      { messages: ['Taken'], label: 'Sorry', duration: 'short', type: 'error', visible: true },
    ]);
  });

  it('tells equal notices apart, with a new list for each change', () => {
    notices.showSuccessNotification('Saved');
    notices.showSuccessNotification('Saved');
    const [first, second] = lists.at(-1) as [NoticeItem, NoticeItem];
    notices.clearNotificationItem(first);
    notices.clearNotificationItem(first);
    expect(lists.map((items) => items.length)).toEqual([0, 1, 2, 1, 1]);
    expect(lists.at(-1)?.[0]).toBe(second);
  });

  it.each([
    [undefined, ['Not saved', 'Night shift']],
    [['Not saved', 'Night shift'], undefined],
  ])('tells one lost connection once, by the error that names the step', (first, second) => {
    notices.showErrorNotification(first);
    notices.showErrorNotification(second);
    expect(notices.outcomes()).toEqual([expect.objectContaining({ subject: 'Night shift' })]);
  });
});
