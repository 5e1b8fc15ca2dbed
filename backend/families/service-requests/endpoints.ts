import type { Endpoint } from '../../endpoint.ts';
import * as actions from './actions.ts';
import { create } from './creation.ts';
import { edit } from './edits.ts';
import * as lists from './lists.ts';
import { report } from './report.ts';

const family = '/servicemanagement/api/serviceRequest';

export const serviceRequestEndpoints: Endpoint[] = [
  { method: 'POST', path: family, mayCall: ['Requester', 'Administrator', 'SupportAdmin'], answer: create },
  { method: 'GET', path: family, mayCall: 'administrator', answer: lists.listOfOrganization },
  { method: 'GET', path: `${family}/report`, mayCall: 'administrator', answer: report },
  { method: 'GET', path: `${family}/:requesterId`, mayCall: 'member', answer: lists.listOfRequester },
  { method: 'GET', path: `${family}/healthspecialist/:id`, mayCall: 'member', answer: lists.listOfSpecialist },
  {
    method: 'GET',
    path: `${family}/healthspecialist/opportunities/:id`,
    mayCall: ['HealthSpecialist'],
    answer: lists.offers,
  },
  { method: 'GET', path: `${family}/:id/:requesterId`, mayCall: 'member', answer: lists.single },
  { method: 'PATCH', path: `${family}/:id/:requesterId`, mayCall: 'member', answer: edit },
  { method: 'DELETE', path: `${family}/:id/:requesterId`, mayCall: 'administrator', answer: actions.remove },
  { method: 'PUT', path: `${family}/:id/status`, mayCall: ['HealthSpecialist'], answer: actions.updateStatus },
  { method: 'PUT', path: `${family}/accept`, mayCall: ['HealthSpecialist'], answer: actions.accept },
  { method: 'PUT', path: `${family}/reject/:id/:requesterId`, mayCall: ['HealthSpecialist'], answer: actions.reject },
  { method: 'GET', path: `${family}/:id/matches/:requesterId`, mayCall: 'administrator', answer: actions.matches },
  {
    method: 'GET',
    path: `${family}/:id/partialmatches/:requesterId`,
    mayCall: 'administrator',
    answer: actions.partialMatches,
  },
  {
    method: 'PUT',
    path: `${family}/assign`,
    mayCall: 'administrator',
    answer: (call) => actions.assign(call, { forced: false }),
  },
  {
    method: 'PUT',
    path: `${family}/forceassign`,
    mayCall: 'administrator',
    answer: (call) => actions.assign(call, { forced: true }),
  },
  {
    method: 'PATCH',
    path: '/servicemanagement/api/MapService/Mileage/:id/:healthSpecialistId',
    mayCall: 'member',
    answer: actions.updateMileage,
  },
];
