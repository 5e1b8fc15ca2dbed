import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { RoleHome } from './role-home';

it.each([
  ['Requester', '/user/requester/orders'],
  ['HealthSpecialist', '/user/healthspecialist/dashboard'],
  ['Administrator', '/user/administrator/serviceRequest/list'],
  ['SupportAdmin', '/user/supportadmin/serviceRequest/list'],
  [undefined, '/'],
])('sends %s home to %s', (expectedRole, home) => {
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  TestBed.inject(RoleHome).open({ data: { expectedRole } });
  expect(navigate).toHaveBeenCalledWith(home);
});
