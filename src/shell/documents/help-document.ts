import { Component, inject, signal } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { ActivatedRoute } from '@angular/router';
import { PageTitle } from '../../core/records/routes';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { PageBarDirective } from '../../core/ui/page-bar';
import { BackIconDirective } from '../../core/ui/directives/back-icon-directive';
import { kitElements } from '../../kit/angular';

/** Shows the user manual that the route names in `helpFilePath`. */
@Component({
  selector: 'app-help-document',
  imports: [BackIconDirective, PageBarDirective, kitElements],
  template: `
    <ng-container *appPageBar="title; menu: false"><vx-icon appBackIcon /></ng-container>
    @if (!isLoaded()) {
      <vx-spinner label="Loading..." />
    }
    <iframe title="User Manual" [class.loading]="!isLoaded()" [src]="address" (load)="isLoaded.set(true)"></iframe>
  `,
  styleUrl: './document.css',
  host: { '[class.whole-window]': 'screen.isDesktopView' },
})
export class HelpDocumentComponent {
  protected readonly screen = inject(ScreenMode);
  protected readonly title = PageTitle.HELP;
  protected readonly isLoaded = signal(false);
  /** Safe to trust: the path comes from our own routes, not from the address. */
  protected readonly address = inject(DomSanitizer).bypassSecurityTrustResourceUrl(
    encodeURI(`assets/help/${inject(ActivatedRoute).snapshot.data['helpFilePath']}`),
  );
}
