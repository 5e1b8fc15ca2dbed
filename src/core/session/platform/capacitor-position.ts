import type { BackgroundGeolocationPlugin, CallbackError, Location } from '@capacitor-community/background-geolocation';
import type { BackgroundPosition, GeoPosition, PositionEvents } from './phone-container';

type Listener<Name extends keyof PositionEvents> = (value: PositionEvents[Name]) => void;

/** Follows the phone's position, with the screen off as well: the phone shows a notice of its own for that time. */
export class CapacitorPosition implements BackgroundPosition {
  private readonly locationListeners = new Set<Listener<'location'>>();
  private readonly errorListeners = new Set<Listener<'error'>>();
  private distance = 0;
  private watcher: Promise<string> | undefined;

  constructor(private readonly plugin: BackgroundGeolocationPlugin) {}

  /** Only the distance can be set. The phone chooses provider, accuracy and interval by itself. */
  configure({ distance }: { distance: number }): void {
    this.distance = distance;
  }

  /** Handles "location" only: this phone does not report when it comes to rest. */
  on<Name extends keyof PositionEvents>(event: Name, listener: Listener<Name>): void {
    if (event === 'location') this.locationListeners.add(listener as Listener<'location'>);
    if (event === 'error') this.errorListeners.add(listener as Listener<'error'>);
  }

  removeAllListeners(): void {
    this.locationListeners.clear();
    this.errorListeners.clear();
  }

  async isRunning(): Promise<boolean> {
    return this.watcher !== undefined;
  }

  start(): void {
    if (this.watcher) return;
    const watcher = this.watch((position, error) => {
      if (error) this.fail(error);
      else if (position) for (const tell of this.locationListeners) tell(read(position));
    });
    this.watcher = watcher;
    watcher.catch((error: CallbackError) => {
      if (this.watcher !== watcher) return;
      this.watcher = undefined;
      this.fail(error);
    });
  }

  stop(): void {
    const { watcher } = this;
    this.watcher = undefined;
    watcher?.then((id) => this.plugin.removeWatcher({ id })).catch((error: unknown) => console.error(error));
  }

  async getCurrentPosition(): Promise<GeoPosition> {
    let watcher: Promise<string> | undefined;
    try {
      return await new Promise<GeoPosition>((resolve, reject) => {
        watcher = this.watch((position, error) => (position ? resolve(read(position)) : reject(error)));
        watcher.catch(reject);
      });
    } finally {
      watcher?.then((id) => this.plugin.removeWatcher({ id })).catch((error: unknown) => console.error(error));
    }
  }

  private fail(error: CallbackError): void {
    for (const tell of this.errorListeners) tell(error);
  }

  private watch(tell: (position?: Location, error?: CallbackError) => void): Promise<string> {
    return this.plugin.addWatcher(
      {
        backgroundTitle: 'Orvanta',
        backgroundMessage: 'Your position tells when you arrive.',
        distanceFilter: this.distance,
      },
      tell,
    );
  }
}

function read({ latitude, longitude, accuracy, speed, altitude, time }: Location): GeoPosition {
  return { latitude, longitude, accuracy, speed, altitude, time: time ?? undefined };
}
