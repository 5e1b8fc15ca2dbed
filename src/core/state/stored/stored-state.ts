import { inject, Injectable, signal } from '@angular/core';
import type { UserRecord, UserRole, UserStatus, VendorFeature, VendorMembership } from '../../records/users';
import { OtherTabs } from './other-tabs';
import { StorageService, type StoredValue } from './storage-service';

/** The signed-in user as the backend answered at sign-in, with what the application has learned since. */
export interface LoggedInUser extends UserRecord {
  /** The sign-in before this one; null when this is the first. */
  lastLogin?: string | null;
  onboardingStatus?: UserStatus;
}

/** Kept on the device, across restarts and for every tab. */
interface DeviceValues {
  loggedInUserObj: LoggedInUser;
  loggedInEmailId: string;
  /** The identity token. */
  token: string;
  /** The person's global id. */
  loggedInUserQud: string;
  /** The identity provider's stronger sign-in was used; never written as false. */
  isZIDMFAAuthenticated: true;
  'auth0.is.authenticated': 'true';
  /** Handed out for a passed one-time password. */
  two_factor_access_token: string;
  /** The one-time password page leads back to the header's routing; stays for the rest of the sign-in. */
  isVendorChanged: 'true';
  Vendors: VendorMembership[];
  /** The organization that was entered last, in whichever tab. A new tab begins with it. */
  lastVendorId: string;
  /** The requester's order list that was opened last. */
  RequesterMyOrderSwitch: string;
  /** The registration for push messages. */
  'firebase-token': string;
}

/** Kept as long as the tab, so that two tabs can work for two organizations. */
interface TabValues {
  /** The user as a member of the working organization; another one may know the same person in another role. */
  loggedInUserObj: LoggedInUser;
  Vendors: VendorMembership[];
  /** The working organization. */
  vendorId: string;
  /** The working organization before the last change. */
  previousVendorId: string;
  /** The user's role in the working organization. */
  userRole: UserRole;
  /** The routing after sign-in has run in this tab. */
  navReloadFlg: 'true';
  /** "true" lets the next page be left without a question about unsaved changes. */
  leaveUnsavedChanges: 'true' | 'false';
  /** What request lists remember, by organization. */
  vendorFilters: Record<string, unknown>;
  /** The features of an organization as they were last known, so that its menu stands before they have been read anew. */
  features: { vendorId: string; list: readonly VendorFeature[] };
  /** The version for which the application was last loaded anew by itself. */
  loadedVersion: string;
  /** The working organization was chosen, but its one-time password has not been passed. */
  isSecondFactorOwed: 'true';
}

/** Kept in the browser's profile. */
interface LocalValues {
  /** The registration for push messages. */
  registrationId: string;
  isPayloadModified: 'yes';
}

type Key<Values> = keyof Values & string;

/** These hold records, stored as JSON; everything else is stored as it is. */
const records = new Set(['loggedInUserObj', 'Vendors', 'features', 'vendorFilters']);
/** Ids of organizations arrive in any letter case and are kept in one. */
const organizations = new Set(['vendorId', 'previousVendorId']);

class BrowserStore<Values> {
  constructor(private readonly storage: Storage) {}

  get<K extends Key<Values>>(key: K): Values[K] | null {
    const text = this.storage.getItem(key);
    return (text && records.has(key) ? JSON.parse(text) : text) as Values[K] | null;
  }

  set<K extends Key<Values>>(key: K, value: Values[K]): void {
    const text = records.has(key) ? JSON.stringify(value) : String(value);
    this.storage.setItem(key, organizations.has(key) ? text.toLowerCase() : text);
  }

  remove(key: Key<Values>): void {
    this.storage.removeItem(key);
  }

  clear(): void {
    this.storage.clear();
  }
}

/** Everything that the application keeps between pages: who is signed in, and for which organization the tab works. */
@Injectable({ providedIn: 'root' })
export class StoredState {
  readonly tab = new BrowserStore<TabValues>(sessionStorage);
  readonly local = new BrowserStore<LocalValues>(localStorage);
  private readonly device = inject(StorageService);
  private readonly tabs = inject(OtherTabs);
  private readonly current = signal<LoggedInUser | null>(null);
  /** Who is signed in. It is known before any page opens, and follows whatever is stored. */
  readonly user = this.current.asReadonly();

  constructor() {
    // A new name, for instance. What another organization knows of the same person is no news here.
    this.tabs.news$.subscribe((news) => {
      const user = this.current();
      if (news.is === 'userChanged' && user?.id === news.user.id && isOf(user, news.user.vendorName)) {
        this.keepInTab(news.user);
      }
    });
  }

  /** Learns who is signed in on this device, and for which organization this tab works. */
  async load(): Promise<void> {
    const [user, last, vendors] = await Promise.all([
      this.get('loggedInUserObj'),
      this.get('lastVendorId'),
      this.get('Vendors'),
    ]);
    // A tab that slept while somebody else signed in.
    if (user && user.id !== (this.tab.get('loggedInUserObj') ?? user).id) this.tab.clear();
    if (!this.tab.get('vendorId') && last) this.tab.set('vendorId', last);
    if (!this.tab.get('Vendors') && vendors) this.tab.set('Vendors', vendors);
    const vendorId = this.tab.get('vendorId');
    const known = user && (!vendorId || isOf(user, vendorId)) ? user : null;
    this.current.set(user && (this.tab.get('loggedInUserObj') ?? known));
  }

  get<K extends Key<DeviceValues>>(key: K): Promise<DeviceValues[K] | null> {
    return records.has(key) ? this.device.getItemJSON(key) : (this.device.getItem(key) as Promise<never>);
  }

  /** Done when the device has kept the value. */
  async set<K extends Key<DeviceValues>>(key: K, value: DeviceValues[K]): Promise<void> {
    await (records.has(key) ? this.device.setItemJSON(key, value) : this.device.setItem(key, value as StoredValue));
    if (key === 'loggedInUserObj') await this.follow(value as LoggedInUser);
  }

  /** Takes over what was changed about the signed-in user. Of anybody else nothing is kept. */
  async keepChanges(saved: UserRecord, more?: Partial<LoggedInUser>): Promise<void> {
    const user = this.current();
    const { id, firstName, lastName } = saved;
    if (user?.id.toLowerCase() !== id.toLowerCase()) return;
    await this.set('loggedInUserObj', { ...user, ...more, firstName, lastName });
  }

  /** Nothing of a sign-in outlives it, the registration for push messages included. */
  async clear(): Promise<void> {
    await this.device.clear();
    this.tab.clear();
    this.local.clear();
    this.current.set(null);
  }

  private async follow(user: LoggedInUser): Promise<void> {
    const former = this.current();
    // Only whoever has passed everything that an organization asks for has entered it.
    const isEntering = user.onboardingStatus && !(former?.onboardingStatus && isOf(former, user.vendorName));
    this.keepInTab(user);
    this.tabs.tell({ is: 'userChanged', user });
    const vendorId = this.tab.get('vendorId');
    if (isEntering && vendorId) await this.set('lastVendorId', vendorId);
  }

  private keepInTab(user: LoggedInUser): void {
    this.tab.set('loggedInUserObj', user);
    this.current.set(user);
  }
}

function isOf(user: LoggedInUser | null, organization: string | undefined): boolean {
  return user?.vendorName?.toLowerCase() === organization?.toLowerCase();
}
