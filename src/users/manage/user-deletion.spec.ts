import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { OrderFormService } from '../../core/clients/order-form-service';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import { UserRole } from '../../core/records/users';
import { UserDeletionComponent } from './user-deletion';

it('names the order forms that escalate to an administrator, first those that are left without a path', async () => {
  const form = (name: string, ...people: string[]) => ({
    name,
    orderFormConfig: { escalationConfig: { escalationLevels: people.map((emaildId) => ({ emaildId })) } },
  });
  const forms = [form('Long', 'Ada@x.de', 'leo@x.de'), form('Other', 'leo@x.de'), form('Short', 'ada@x.de')];
  const manual = { name: 'Manual', orderFormConfig: {} };
  TestBed.configureTestingModule({
    providers: [
      { provide: OrderFormService, useValue: { getLinkedOrderForms: () => of([...forms, manual]) } },
      { provide: ServiceRequestService, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent(UserDeletionComponent);
  fixture.componentRef.setInput('user', { id: 'ada@x.de', role: UserRole.Administrator });
  await fixture.whenStable();
  const texts = [...(fixture.nativeElement as HTMLElement).querySelectorAll('[role=status] p')];
  expect(texts.map(({ textContent }) => textContent)).toEqual([
    'Order forms that would escalate to nobody any more: Short',
    'Order forms whose escalation path would get shorter: Long',
  ]);
});
