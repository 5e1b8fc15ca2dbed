import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router, RouterOutlet } from '@angular/router';
import { openPage } from '../../core/state/frame/opened-record';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { PlaceDirective } from '../../core/ui/directives/place-directive';
import { PageBarDirective } from '../../core/ui/page-bar';
import { kitElements } from '../../kit/angular';
import { injectHasPreorders, managePages } from './manage-pages';

/** The frame of the pages that administrators manage things on: tabs above the page, which a phone has in its drawer. */
@Component({
  selector: 'app-manageprocess',
  imports: [PageBarDirective, RouterOutlet, kitElements, PlaceDirective],
  template: `
    <!-- The bar of a narrow window, for the pages that define none themselves. -->
    <ng-container *appPageBar="'MANAGE'; bell: !screen.isMobileView" />
    @if (!screen.isMobileView) {
      <vx-nav-bar slot="nav">
        <vx-tabs aria-label="Manage Process">
          @for (page of pages(); track page.id) {
            <vx-tab-item [id]="page.id" [label]="page.tab" [appPlace]="page.places" (click)="open(page.id)" />
          }
        </vx-tabs>
      </vx-nav-bar>
    }
    <div class="page vxui-flat-page"><router-outlet /></div>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
    .page {
      flex: 1;
      min-height: 0;
      overflow: hidden;
    }
    /* There the frame scrolls, and buttons at the foot of a page stay at its lower edge. */
    @media (height < 30rem) {
      .page {
        overflow: visible;
      }
    }
    /* Also of readers who space their letters out. */
    vx-tab-item {
      max-width: fit-content;
    }
  `,
})
export class ManageProcessComponent {
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  protected readonly screen = inject(ScreenMode);
  protected readonly pages = managePages(injectHasPreorders());

  protected open(page: string): void {
    void openPage(this.router, this.router.createUrlTree([page], { relativeTo: this.route }));
  }
}
