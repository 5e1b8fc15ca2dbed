// Runs beside the application's windows and apart from the worker that caches the application. It shows the push messages
// that no window is there to show, and brings a window forward when one of them is clicked.

/** A click that no window has taken yet: one that is still loading asks for it once it listens. */
let waiting;

addEventListener('install', () => skipWaiting());
addEventListener('push', (event) => event.waitUntil(receive(event.data?.json().data ?? {})));
addEventListener('notificationclick', (event) => event.waitUntil(answer(event.notification, event.action)));
addEventListener('message', ({ data, source }) => {
  if (data?.type === 'WINDOW_LISTENS' && waiting) source.postMessage(waiting);
  if (data?.type === 'CLICK_TAKEN') waiting = undefined;
});

function openWindows() {
  return clients.matchAll({ type: 'window', includeUncontrolled: true });
}

async function receive(message) {
  console.log('Push message', message);
  const visible = (await openWindows()).filter(({ visibilityState }) => visibilityState === 'visible');
  for (const each of visible) each.postMessage({ type: 'PUSH_MESSAGE', data: message });
  if (visible.length) return;

  const { twi_title, twi_body, twi_action, IsOpportunity, ServiceRequestID, RequesterID, StartDate } = message;
  await registration.showNotification(twi_title ?? '', {
    body: twi_body,
    icon: './assets/icons/256px_Orvanta_appicon.png',
    data: { url: twi_action, ...(IsOpportunity ? { ServiceRequestID, RequesterID, StartDate } : {}) },
    actions: IsOpportunity ? [{ action: 'Accept', title: 'Accept' }] : [],
  });
}

/** Without an action the notification itself was clicked. */
async function answer(notification, action) {
  console.log('Notification click', notification.data, action);
  notification.close();
  const click = { type: 'NOTIFICATION_CLICK', action, data: notification.data };
  const [first] = await openWindows();
  // A new window opens the page of the notification by itself.
  waiting = first || action ? click : undefined;
  if (first) {
    first.postMessage(click);
    if (!first.focused) await first.focus();
  } else {
    await clients.openWindow(`${location.origin}/${notification.data?.url ?? ''}`);
  }
}
