import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import { StoredState } from '../../core/stored/stored-state';
import { VxuiNotificationService } from '../../core/state/frame/vxui-notification-service';
import { RejectServiceRequestComponent } from './reject-service-request';
import { typeInto } from '../../core/ui/testing';

it('rejects a request with a type alone, keeps what was typed after a failure and nothing after a success', async () => {
  const rejectServiceRequest = vi.fn();
  const request = { id: '7', customUniqueRequestId: '1007', requesterId: 'rita', status: 'Assigned' };
  const notices = { showSuccessNotification: vi.fn(), showErrorNotification: vi.fn() };
  const user = { id: 'hana', firstName: 'Hana', lastName: 'Berg' };
  TestBed.configureTestingModule({
    providers: [
      { provide: ServiceRequestService, useValue: { rejectServiceRequest } },
      { provide: VxuiNotificationService, useValue: notices },
      { provide: StoredState, useValue: { user: () => user } },
    ],
  });
  const fixture = TestBed.createComponent(RejectServiceRequestComponent);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  const { componentRef, componentInstance: dialog } = fixture;
  componentRef.setInput('selectedRequest', request);
  await fixture.whenStable();
  const field = element.querySelector('vx-input-text')!;
  const type = element.querySelector('vx-dropdown')!;
  const button = element.querySelector('vx-button:last-of-type') as HTMLElementTagNameMap['vx-button'];
  const choose = async (label: string) => {
    type.value = label;
    await type.updateComplete;
    await fixture.whenStable();
  };
  const write = (text: string) => typeInto(fixture, field, text);
  const send = async () => {
    button.click();
    await vi.waitFor(() => expect(dialog.showRejectScreen()).toBe(false));
    await fixture.whenStable();
  };
  const show = async () => {
    componentRef.setInput('showRejectScreen', true);
    await fixture.whenStable();
  };

  await show();
  expect(button.disabled).toBe(true);
  await choose('Others');
  expect({ disabled: button.disabled, mandatory: field.mandatory, errorMessage: field.errorMessage }).toEqual({
    disabled: true,
    mandatory: true,
    errorMessage: null,
  });
  field.dispatchEvent(new Event('blur'));
  await fixture.whenStable();
  expect(field).toMatchObject({ error: true, errorMessage: 'Reason is required' });
  await choose('Heavy Traffic');
  expect({ disabled: button.disabled, error: field.error, hint: field.hint }).toEqual({
    disabled: false,
    error: false,
    hint: '10-500 characters: only letters, digits and spaces',
  });

  await write('  Stuck in the tunnel ');
  rejectServiceRequest.mockReturnValue(throwError(() => ({ status: 500 })));
  button.click();
  await fixture.whenStable();
  const rejection = { healthSpecialistId: 'hana', healthSpecialistFirstName: 'Hana', healthSpecialistLastName: 'Berg' };
  const told = { ...rejection, reasonType: 0, reason: 'Stuck in the tunnel' };
  expect(rejectServiceRequest).toHaveBeenLastCalledWith('7', 'rita', told, request);
  expect(notices.showErrorNotification).toHaveBeenCalledWith(['Failed to reject the request!', '1007']);
  expect({ type: type.value, isOpen: dialog.showRejectScreen() }).toEqual({ type: 'Heavy Traffic', isOpen: true });

  rejectServiceRequest.mockReturnValue(of(''));
  await send();
  expect(rejectServiceRequest).toHaveBeenCalledTimes(2);
  expect(rejectServiceRequest).toHaveBeenLastCalledWith('7', 'rita', told, request);
  expect([type.value, field.value]).toEqual(['', '']);
  element.remove();
});
