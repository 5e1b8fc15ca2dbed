import { UserRoleLabel } from '../core/records/users';

/** The role as it travels, by the label under which it is shown. */
export function roleOf(label: UserRoleLabel): keyof typeof UserRoleLabel {
  return (Object.keys(UserRoleLabel) as (keyof typeof UserRoleLabel)[]).find((role) => UserRoleLabel[role] === label)!;
}
