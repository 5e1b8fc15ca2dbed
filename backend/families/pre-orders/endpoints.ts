import type { Endpoint } from '../../endpoint.ts';
import { appointment, submit } from './appointment.ts';
import { remove, update } from './edits.ts';
import { forms, updateForm } from './forms.ts';
import { customers, list } from './lists.ts';
import { ovelEndpoint } from './pre-orders.ts';
import { report } from './report.ts';

export const preorderEndpoints: Endpoint[] = [
  ovelEndpoint('GET', 'OvelPreOrderForms', forms),
  ovelEndpoint('PATCH', 'OvelPreOrderForms/:id', updateForm),
  ovelEndpoint('GET', 'OvelPreorderRequest', list),
  ovelEndpoint('PATCH', 'OvelPreorderRequest/:id', update),
  ovelEndpoint('DELETE', 'OvelPreorderRequest/:id', remove),
  ovelEndpoint('GET', 'OvelPreorderRequest/report', report),
  ovelEndpoint('GET', 'OvelUserProfiles', customers),
  { method: 'GET', path: '/ovel/api/OvelAppointment', mayCall: 'anybody', answer: appointment },
  { method: 'PATCH', path: '/ovel/api/OvelAppointment', mayCall: 'anybody', answer: submit },
];
