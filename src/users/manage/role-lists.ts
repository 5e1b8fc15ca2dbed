import { Component } from '@angular/core';
import { UserRole, UserRoleLabel } from '../../core/records/users';
import { RoleList, roleListImports } from './role-list';

const host = { '[class.wide]': 'screen.isDesktopView' };

@Component({
  selector: 'app-requester-list',
  host,
  imports: [...roleListImports],
  templateUrl: './role-list.html',
  styleUrl: './role-list.css',
})
export class RequesterListComponent extends RoleList {
  protected readonly settings = {
    userRole: UserRole.Requester,
    userType: UserRoleLabel.Requester,
    parentComponent: 'requester',
    keepsSelection: false,
  } as const;
}

@Component({
  selector: 'app-healthspecialist-list',
  host,
  imports: [...roleListImports],
  templateUrl: './role-list.html',
  styleUrl: './role-list.css',
})
export class HealthSpecialistListComponent extends RoleList {
  protected readonly settings = {
    userRole: UserRole.HealthSpecialist,
    userType: UserRoleLabel.HealthSpecialist,
    parentComponent: 'healthspecialist',
    keepsSelection: false,
  } as const;
}

@Component({
  selector: 'app-administrator-list',
  host,
  imports: [...roleListImports],
  templateUrl: './role-list.html',
  styleUrl: './role-list.css',
})
export class AdministratorListComponent extends RoleList {
  protected readonly settings = {
    userRole: UserRole.Administrator,
    userType: UserRoleLabel.Administrator,
    parentComponent: 'administrator',
    keepsSelection: true,
  } as const;
}
