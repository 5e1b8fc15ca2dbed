import { Component, inject, input } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { HealthSpecialistRoute } from '../../core/records/routes';
import { PlaceDirective } from '../../core/ui/directives/place-directive';
import { kitElements } from '../../kit/angular';

const tabs = [
  { id: 'tabDashboard', label: 'Dashboard', icon: 'dashboard', route: HealthSpecialistRoute.DASHBOARD },
  { id: 'tabAppointments', label: 'Appointments', icon: 'calendar', route: HealthSpecialistRoute.APPOINTMENTS },
  { id: 'tabRequests', label: 'Requests', icon: 'structured-report', route: HealthSpecialistRoute.REQUESTS },
];

/** The three main pages of a health specialist: tabs below the access bar, or with icons at the bottom of a phone. */
@Component({
  selector: 'app-healthspecialist-titlebar',
  imports: [kitElements, PlaceDirective],
  template: `
    @if (isShown()) {
      <!-- Draws the bar anew when it moves between top and bottom, because its tabs look different there. -->
      @for (place of [isMobileView() ? 'footer' : 'nav']; track place) {
        <vx-nav-bar id="nav-bar" [attr.slot]="place">
          <vx-tabs id="navigation-tabs" aria-label="Main pages">
            @for (tab of tabs; track tab.id) {
              <vx-tab-item
                tabindex="0"
                [id]="tab.id"
                [label]="tab.label"
                [icon]="isMobileView() ? tab.icon : undefined"
                [appPlace]="tab.route"
                (click)="open(tab.route)"
              />
            }
          </vx-tabs>
        </vx-nav-bar>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    vx-tabs {
      width: 100%;
    }
  `,
})
export class HealthSpecialistTitleBarComponent {
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);

  readonly isShown = input(true);
  readonly isMobileView = input(false);
  protected readonly tabs = tabs;

  protected open(tab: string): void {
    void this.router.navigate([tab], { relativeTo: this.route });
  }
}
