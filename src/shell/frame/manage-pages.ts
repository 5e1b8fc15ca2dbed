import { computed, inject, type Signal } from '@angular/core';
import { VendorFeature } from '../../core/records/users';
import { FeatureService } from '../../core/session/feature-service';

/** One page of the manage-process area. */
interface ManagePage {
  /** Also its segment in the address. */
  id: string;
  /** Its label as a tab, and as an entry of the drawer. */
  tab: string;
  entry: string;
  /** The addresses, below the role's area, at which the tab is marked as active. */
  places: readonly string[];
  /** Only for organizations with pre-orders, or only for those without. */
  hasPreorders?: boolean;
}

// prettier-ignore
const pages: readonly ManagePage[] = [
  { id: 'manageusers', tab: 'Manage Users', entry: 'Manage Users', places: ['manageprocess/manageusers'] },
  { id: 'orderforms', tab: 'Manage Order forms', entry: 'Manage Order Forms', places: ['manageprocess/orderforms'], hasPreorders: false },
  { id: 'tags', tab: 'Manage Tags', entry: 'Manage Tags', places: ['manageprocess/tags'], hasPreorders: false },
  { id: 'procedures', tab: 'Manage Procedures', entry: 'Manage Procedure', places: ['manageprocess/procedures', 'manageprocess/addnewprocedure'], hasPreorders: false },
  { id: 'manageVendorOrganization', tab: 'Manage Vendor Organization Profiles', entry: 'Manage Vendor Organization Profile', places: ['manageprocess/manageVendorOrganization'], hasPreorders: false },
  { id: 'ovelPreorderForms', tab: 'Preorders Form', entry: 'Manage Preorder Forms', places: ['manageprocess/ovelPreorderForms'], hasPreorders: true },
];

/**
 * Whether the organization has pre-orders; undefined until that is known. Call it in a component's constructor or
 * field.
 */
export function injectHasPreorders(): Signal<boolean | undefined> {
  const features = inject(FeatureService);
  return computed(() => features.has(VendorFeature.Ovel));
}

/** The pages that the organization has. */
export function managePages(hasPreorders: Signal<boolean | undefined>): Signal<ManagePage[]> {
  return computed(() =>
    pages.filter((page) => page.hasPreorders === undefined || page.hasPreorders === hasPreorders()),
  );
}
