import { FirebasePushClient } from './firebase-push-client';

describe('FirebasePushClient', () => {
  const endpoint = 'https://push.example/1';
  const subscribe = vi.fn(async () => ({ toJSON: () => ({ endpoint, keys: { auth: 'a', p256dh: 'p' } }) }));
  const unsubscribe = vi.fn(async () => true);
  const worker = {
    pushManager: { subscribe, getSubscription: async () => ({ unsubscribe }) },
  } as unknown as ServiceWorkerRegistration;
  const client = new FirebasePushClient({ projectId: 'clinic', apiKey: 'key', appId: 'app', vapidKey: 'vapid' });
  afterEach(() => vi.restoreAllMocks());

  it('registers the browser’s own subscription, and ends the one of whoever was here before', async () => {
    vi.spyOn(Notification, 'requestPermission').mockResolvedValue('granted');
    const answers = [{ authToken: { token: 'right' } }, { token: 'address' }];
    const fetched = vi.spyOn(window, 'fetch').mockImplementation(async () => Response.json(answers.shift()));
    expect(await client.getToken(worker)).toBe('address');
    expect(unsubscribe).toHaveBeenCalledBefore(subscribe);
    const [, [address, sent]] = fetched.mock.calls as [unknown, [string, RequestInit]];
    expect(address).toContain('/projects/clinic/registrations');
    expect(sent.headers).toMatchObject({
      'x-goog-api-key': 'key',
      'x-goog-firebase-installations-auth': 'FIS right',
    });
    expect(JSON.parse(String(sent.body))).toEqual({
      web: { endpoint, auth: 'a', p256dh: 'p', applicationPubKey: 'vapid' },
    });
  });

  it('knows of no permission in a browser without notifications', () => {
    vi.stubGlobal('Notification', undefined);
    expect(client.permission()).toBeUndefined();
    vi.unstubAllGlobals();
  });

  it('takes a refusal as it is', async () => {
    vi.spyOn(Notification, 'requestPermission').mockResolvedValue('denied');
    await expect(client.getToken(worker)).rejects.toThrow('The user wants no notifications.');
  });
});
