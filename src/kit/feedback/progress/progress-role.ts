import type { ReactiveController, ReactiveControllerHost } from 'lit';
import { nameAfter } from '../../overlays/panel-parts';

interface Progress extends ReactiveControllerHost, HTMLElement {
  header?: string;
  label?: string;
  info?: string;
  value: number;
  indeterminate?: boolean;
}

/** Gives an element the role, name and value of a progress bar for screen readers, unless the page has set a role. */
export class ProgressRole implements ReactiveController {
  private name?: string;

  constructor(private readonly host: Progress) {
    host.addController(this);
  }

  hostConnected(): void {
    if (!this.host.hasAttribute('role')) this.host.setAttribute('role', 'progressbar');
  }

  hostUpdated(): void {
    const { host } = this;
    if (host.getAttribute('role') !== 'progressbar') return;
    const name = host.header || host.label || host.info || 'Progress';
    nameAfter(host, name, this.name);
    this.name = name;
    if (host.indeterminate) host.removeAttribute('aria-valuenow');
    else host.setAttribute('aria-valuenow', String(host.value));
  }
}
