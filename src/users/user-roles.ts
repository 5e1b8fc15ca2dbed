import { computed, inject, type Signal } from '@angular/core';
import { UserRoleLabel, VendorFeature } from '../core/records/users';
import { FeatureService } from '../core/state/stored/feature-service';

/** The role as it travels, by the label under which it is shown. */
export function roleOf(label: UserRoleLabel): keyof typeof UserRoleLabel {
  return (Object.keys(UserRoleLabel) as (keyof typeof UserRoleLabel)[]).find((role) => UserRoleLabel[role] === label)!;
}

/**
 * The roles whose people the working organization manages: administrators alone where it has pre-orders. To be called where
 * a component is made.
 */
export function injectManagedRoles(): Signal<readonly UserRoleLabel[]> {
  const features = inject(FeatureService);
  return computed(() =>
    features.has(VendorFeature.Ovel) === false ? Object.values(UserRoleLabel) : [UserRoleLabel.Administrator],
  );
}
