import { Component, inject } from '@angular/core';
import { environment } from '../../core/environment';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { kitElements } from '../../kit/angular';
import { HealthSpecialistHelpLinks } from './health-specialist-help-links';

/** Support, the manual and the legal documents, for the help popover of a wide window and the drawer of a narrow one. */
@Component({
  selector: 'app-health-specialist-help-entries',
  imports: [kitElements],
  template: `
    <vx-text class="line" [id]="screen.isDesktopView ? 'support-email' : 'help-email'">{{ email }}</vx-text>
    <div role="menu">
      <vx-menu-item [toggle]="false" id="editprofile" label="User Manual" (click)="help.openHelpDocument()" />
    </div>
    <vx-divider />
    <vx-text class="line" id="AppVersion">{{ help.applicationVersion() }}</vx-text>
    <vx-divider />
    <div role="menu">
      @for (document of help.documents; track document.id) {
        <vx-menu-item
          [toggle]="false"
          class="document"
          [id]="screen.isDesktopView ? document.id : document.id + 'Mobile'"
          [label]="document.label"
          (click)="document.open()"
        />
      }
    </div>
  `,
  styleUrl: '../frame/menu.css',
  // With "display: contents" WebKit draws the version, whose text arrives late, below everything else.
  styles: ':host { display: block }',
})
export class HelpEntriesComponent {
  protected readonly help = inject(HealthSpecialistHelpLinks);
  protected readonly screen = inject(ScreenMode);
  protected readonly email = environment.HelpEmail;
}
