import { DOCUMENT, inject, Injectable } from '@angular/core';
import { type Observable, Subject } from 'rxjs';
import { environment } from '../core/environment';
import type { PushMessagePayload } from '../core/records/notifications';
import { StoredState } from '../core/state/stored-state';

export interface PushMessage {
  data: PushMessagePayload;
}

/** This browser's side of the push provider. The backend itself sends the messages as long as no provider is configured. */
@Injectable({ providedIn: 'root' })
export class PushClient {
  private readonly document = inject(DOCUMENT);
  private readonly received = new Subject<PushMessage>();
  private token: string | undefined;
  private stream: EventSource | undefined;

  /** Messages that arrive while the window is in the foreground. */
  readonly messages$: Observable<PushMessage> = this.received.asObservable();

  constructor() {
    this.document.addEventListener('visibilitychange', () => this.listen());
    void this.resume(inject(StoredState));
  }

  /** The browser's token; a new one when it has none. */
  async getToken(): Promise<string> {
    this.token ??= crypto.randomUUID();
    this.listen();
    return this.token;
  }

  async deleteToken(): Promise<void> {
    this.token = undefined;
    this.listen();
  }

  /** A browser keeps its token over restarts of the application. */
  private async resume(stored: StoredState): Promise<void> {
    this.token ??= (await stored.get('firebase-token')) ?? undefined;
    this.listen();
  }

  /** A hidden window gives its connection back: browsers have only a few for all windows together. */
  private listen(): void {
    this.stream?.close();
    this.stream = undefined;
    if (!this.token || this.document.hidden) return;
    this.stream = new EventSource(`${environment.apiBaseUrl}/outside/push/${this.token}`);
    this.stream.onmessage = ({ data }: MessageEvent<string>) => this.received.next(JSON.parse(data) as PushMessage);
  }
}
