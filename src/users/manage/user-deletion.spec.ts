import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { Backend } from '../../core/clients/backend';
import { OrderFormService } from '../../core/clients/order-form-service';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import { UserRole } from '../../core/records/users';
import { FeatureService } from '../../core/session/feature-service';
import { UserDeletionComponent } from './user-deletion';

/** What the question says about the deletion of a user. */
async function effectsOf(role: UserRole, services: { forms?: object; requests?: object; preorderForms?: object[] }) {
  const { forms = {}, requests = {}, preorderForms = [] } = services;
  TestBed.configureTestingModule({
    providers: [
      { provide: OrderFormService, useValue: forms },
      { provide: ServiceRequestService, useValue: requests },
      { provide: FeatureService, useValue: { isFeatureEnabled: async () => preorderForms.length > 0 } },
      { provide: Backend, useValue: { read: () => of({ data: preorderForms }) } },
    ],
  });
  const fixture = TestBed.createComponent(UserDeletionComponent);
  fixture.componentRef.setInput('user', { id: 'ada@x.de', role });
  const texts = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('[role=status] p')];
  await expect.poll(() => texts().length).toBeGreaterThan(0);
  return texts().map(({ textContent }) => textContent);
}

it('names the forms that escalate to an administrator or notify nobody else', async () => {
  const form = (name: string, ...people: string[]) => ({
    name,
    orderFormConfig: { escalationConfig: { escalationLevels: people.map((emaildId) => ({ emaildId })) } },
  });
  const forms = [form('Long', 'Ada@x.de', 'leo@x.de'), form('Other', 'leo@x.de'), form('Short', 'ada@x.de')];
  const manual = { name: 'Manual', orderFormConfig: {} };
  const program = (programName: string, isNotificationOn: boolean, ...people: string[]) => ({
    programName,
    isNotificationOn,
    associatedAdmins: people.map((id) => ({ id })),
  });
  const preorderForms = [
    program('Heart', true, 'Ada@x.de'),
    program('Lung', true, 'ada@x.de', 'leo@x.de'),
    program('Sleep', false, 'ada@x.de'),
  ];
  const getLinkedOrderForms = () => of([...forms, manual]);
  expect(await effectsOf(UserRole.Administrator, { forms: { getLinkedOrderForms }, preorderForms })).toEqual([
    'Order forms that would escalate to nobody any more: Short',
    'Order forms whose escalation path would get shorter: Long',
    'Preorder forms whose bookings nobody would be notified of any more: Heart',
  ]);
});

it('names the appointments of a specialist, first those that others can still take over', async () => {
  const request = (number: number, status: string, hours: number) => ({
    customUniqueRequestId: String(number),
    status,
    startDate: new Date(Date.now() + hours * 3_600_000).toISOString(),
  });
  const serviceRequestList = [
    request(1, 'Started', -1),
    request(2, 'OnTheWay', 1),
    request(3, 'Assigned', -1),
    request(4, 'Arrived', 1),
    { ...request(5, 'Assigned', 0), startDate: null },
  ];
  const getAllServiceRequestsWithCount = () => of({ data: { serviceRequestList } });
  expect(await effectsOf(UserRole.HealthSpecialist, { requests: { getAllServiceRequestsWithCount } })).toEqual([
    'Appointments that would become open requests again: 2, 5',
    'Appointments that have begun and are yours to complete: 1, 3, 4',
  ]);
});
