import type { BackgroundGeolocationPlugin } from '@capacitor-community/background-geolocation';
import { CapacitorPosition } from './capacitor-position';

describe('CapacitorPosition', () => {
  type Tell = Parameters<BackgroundGeolocationPlugin['addWatcher']>[1];
  const location = { latitude: 1, longitude: 2, accuracy: 3, speed: null, altitude: null, time: 5 };
  let watchers: Map<string, Tell>;
  let isRefused: boolean;
  let position: CapacitorPosition;

  beforeEach(() => {
    watchers = new Map();
    isRefused = false;
    position = new CapacitorPosition({
      addWatcher: async (_options, tell) => {
        if (isRefused) throw new Error('not authorized');
        const id = String(watchers.size);
        watchers.set(id, tell);
        return id;
      },
      removeWatcher: async ({ id }) => void watchers.delete(id),
      openSettings: async () => undefined,
    });
  });

  const move = () => watchers.forEach((tell) => tell(location as never));

  it('follows the phone until it is stopped, even right after the start', async () => {
    const heard = vi.fn();
    position.on('location', heard);
    position.start();
    position.start();
    await vi.waitFor(() => expect(watchers.size).toBe(1));
    move();
    expect(heard).toHaveBeenCalledExactlyOnceWith(location);
    position.stop();
    position.start();
    position.stop();
    await vi.waitFor(() => expect(watchers.size).toBe(0));
    expect(await position.isRunning()).toBe(false);
  });

  it('takes one fix and watches no longer', async () => {
    const fix = position.getCurrentPosition();
    await vi.waitFor(() => expect(watchers.size).toBe(1));
    move();
    expect(await fix).toEqual(location);
    await vi.waitFor(() => expect(watchers.size).toBe(0));
  });

  it('tells when the phone refuses its position, and can start again', async () => {
    isRefused = true;
    const failed = vi.fn();
    position.on('error', failed);
    position.start();
    await vi.waitFor(() => expect(failed).toHaveBeenCalledOnce());
    await expect(position.getCurrentPosition()).rejects.toThrow('not authorized');
    isRefused = false;
    position.start();
    await vi.waitFor(() => expect(watchers.size).toBe(1));
  });
});
