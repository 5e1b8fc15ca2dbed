import { computed, inject, type Signal } from '@angular/core';
import { UserRoleLabel, VendorFeature } from '../core/records/users';
import { FeatureService } from '../core/session/feature-service';

/** The name of a role in records and calls, for the label that pages show. */
export function roleOf(label: UserRoleLabel): keyof typeof UserRoleLabel {
  return (Object.keys(UserRoleLabel) as (keyof typeof UserRoleLabel)[]).find((role) => UserRoleLabel[role] === label)!;
}

/**
 * The roles whose users the working organization manages: only administrators if it has pre-orders. Call it where
 * `inject` can be called, such as in a field of a component.
 */
export function injectManagedRoles(): Signal<readonly UserRoleLabel[]> {
  const features = inject(FeatureService);
  return computed(() =>
    features.has(VendorFeature.Ovel) === false ? Object.values(UserRoleLabel) : [UserRoleLabel.Administrator],
  );
}
