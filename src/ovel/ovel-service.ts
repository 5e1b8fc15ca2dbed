import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { path } from '../core/clients/address';
import { Backend, type Path } from '../core/clients/backend';
import type { Answer, JsonPatch } from '../core/records/answers';
import type {
  OvelAppointment,
  OvelPreorderForm,
  OvelPreorderRequestPage,
  OvelProgramCount,
  OvelUserProfile,
} from '../core/records/pre-orders';
import { type OvelRequestFilter, preorderQuery } from './ovel-request-filter';

/** Removes all members that are null, because pages check only for missing ones. Changes the given answer itself. */
function withoutNulls<T>(answer: T): T {
  if (typeof answer !== 'object' || answer === null) return answer;
  for (const [name, member] of Object.entries(answer)) {
    if (member === null) Reflect.deleteProperty(answer, name);
    else withoutNulls(member);
  }
  return answer;
}

/** The client of pre-orders. Calls that only change something return the answer as an unread text. */
@Injectable({ providedIn: 'root' })
export class OvelService {
  private readonly backend = inject(Backend);

  // Forms

  getOvelPreOrderList(): Observable<Answer<OvelPreorderForm[]>> {
    return this.read('ovel/api/OvelPreOrderForms');
  }

  updateOvelOrderFormDetails(id: string, patch: JsonPatch): Observable<string> {
    return this.backend.text('PATCH', () => path`ovel/api/OvelPreOrderForms/${id}`, { body: patch });
  }

  // The customer's link, which needs no sign-in

  getAppointmentDateTime(token: string, vendorId: string): Observable<Answer<OvelAppointment>> {
    return this.read('ovel/api/OvelAppointment', { headers: { token, 'vendor-id': vendorId } });
  }

  updateOvelOrderRequestDetails(
    token: string,
    vendorId: string,
    patch: JsonPatch,
    more?: Record<string, string>,
  ): Observable<string> {
    const headers = { ...more, token, 'vendor-id': vendorId };
    return this.backend.text('PATCH', 'ovel/api/OvelAppointment', { headers, body: patch });
  }

  // Pre-orders

  updateOvelOrderRequest(
    id: string,
    clientId: string | undefined,
    isUserToBeNotified: boolean,
    patch: JsonPatch,
  ): Observable<string> {
    return this.backend.text('PATCH', () => path`ovel/api/OvelPreorderRequest/${id}/`, {
      query: { clientId, isUserToBeNotified },
      body: patch,
    });
  }

  getAllOvelRequestsWithCount(
    filter: OvelRequestFilter,
    isCountRequired: boolean,
  ): Observable<OvelPreorderRequestPage> {
    return this.read('ovel/api/OvelPreorderRequest', { query: { ...preorderQuery(filter), isCountRequired } });
  }

  deleteOvelPreorderRequestById(id: string): Observable<string> {
    return this.backend.text('DELETE', () => path`ovel/api/OvelPreorderRequest/${id}`);
  }

  getOvelUserProfileList(): Observable<Answer<OvelUserProfile[]>> {
    return this.read('ovel/api/OvelUserProfiles');
  }

  /** How many pre-orders each program has. */
  getOvelProgramsList(): Observable<Answer<OvelProgramCount[]>> {
    return this.read('ovel/api/OvelPreorderRequest', { query: { isProgramCountRequired: true } });
  }

  private read<T>(path: Path, call?: Parameters<Backend['json']>[2]): Observable<T> {
    return this.backend.json<T>('GET', path, call).pipe(map(withoutNulls));
  }
}
