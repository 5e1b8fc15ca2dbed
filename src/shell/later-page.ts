import { Component } from '@angular/core';
import type { Route } from '@angular/router';

/** Stands in for a page that is still to come, so that its address leads somewhere. */
@Component({
  selector: 'app-later-page',
  template: `<p>This page is still to come.</p>`,
})
export class LaterPage {}

export const later = { component: LaterPage } satisfies Route;
