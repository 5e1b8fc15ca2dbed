import { Component, inject, output } from '@angular/core';
import { VendorSwitch } from '../../core/session/vendor-switch';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { kitElements } from '../../kit/angular';
import type { VxDropdown } from '../../kit/foundation/dropdown/vx-dropdown';

/**
 * Leads to another organization of the user, or to an invitation that is still open. Stands in the access bar of a wide
 * window and in the menu of a narrow one; who has one organization sees none.
 */
@Component({
  selector: 'app-organization-chooser',
  imports: [kitElements],
  template: `
    @if (vendors.vendorList().length > 1) {
      @if (screen.isDesktopView) {
        <vx-dropdown #field id="vendor-dropdown" label="Vendor" [disabled]="vendors.isSwitching()">
          @for (vendor of vendors.vendorList(); track vendor.organizationId) {
            <vx-menu-item
              [label]="vendors.getVendorLabel(vendor)"
              [active]="vendors.isActiveVendor($index)"
              (click)="change($index, field)"
            />
          }
        </vx-dropdown>
      } @else {
        <div role="menu">
          <vx-menu-item label="Vendor" expanded [toggle]="false">
            @for (vendor of vendors.vendorList(); track vendor.organizationId) {
              <vx-menu-item
                [label]="vendors.getVendorLabel(vendor)"
                [toggle]="false"
                [active]="vendors.isActiveVendor($index)"
                (click)="select($index)"
              />
            }
          </vx-menu-item>
        </div>
        <vx-divider />
      }
    }
  `,
  // A menu that closes on every pressed entry stays open when this one is folded.
  host: { '(clicked)': '$event.stopPropagation()' },
  styles: `
    :host {
      display: block;
    }
    vx-dropdown {
      width: 13rem;
    }
    vx-divider {
      margin-block: 0.5rem;
    }
  `,
})
export class OrganizationChooserComponent {
  protected readonly vendors = inject(VendorSwitch);
  protected readonly screen = inject(ScreenMode);
  /** An entry of the menu was pressed, which has to close now. */
  readonly chosen = output();

  /** Whoever stays after all goes on here: a list that was used by mouse has given up the focus. */
  protected async change(index: number, field: VxDropdown): Promise<void> {
    await this.vendors.selectVendor(index);
    if (this.vendors.isActiveVendor(index)) return;
    // A refusal may come before the change was ever drawn, and drawing it again would change nothing.
    const working = this.vendors.vendorList().find((_, each) => this.vendors.isActiveVendor(each));
    if (working) field.value = this.vendors.getVendorLabel(working);
    field.focus();
  }

  protected select(index: number): void {
    void this.vendors.selectVendor(index);
    this.chosen.emit();
  }
}
