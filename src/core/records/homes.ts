import { AdminRoute, HealthSpecialistRoute } from './routes.ts';
import { UserRole, VendorFeature } from './users.ts';

/** The main list of an administrator. With pre-orders an organization has only the list of those. */
export function listOf(role: UserRole, features: readonly VendorFeature[] | undefined): string {
  const hasPreorders = features?.includes(VendorFeature.Ovel);
  const list = hasPreorders ? AdminRoute.PREORDERS : `${AdminRoute.SERVICEREQUEST}/${AdminRoute.LIST}`;
  return `/user/${role.toLowerCase()}/${list}`;
}

/** Where a user lands after signing in, and whenever a page is not meant for the role or the window. */
export function homeOf(role: UserRole, features?: readonly VendorFeature[]): string | undefined {
  switch (role) {
    case UserRole.HealthSpecialist:
      return `/user/healthspecialist/${HealthSpecialistRoute.DASHBOARD}`;
    case UserRole.Requester:
      return '/user/requester/orders';
    case UserRole.Administrator:
      return listOf(role, features);
    case UserRole.SupportAdmin:
      return '/user/supportadmin/dashboard';
    default:
      return undefined;
  }
}
