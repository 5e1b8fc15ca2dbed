import type { ServiceRequest } from '../../core/records/service-requests';
import { readRequest } from './request-defaults';
import { editedRequest, requestForm } from './request-editor';
import { creatingPatchDoc } from './request-patch';

const loaded = readRequest({
  id: 'r1',
  status: 'Requested',
  startDate: '2026-03-05T14:30:20Z',
  startTime: '14:30 PM',
  formData: 'as it was stored',
  facilityLocation: { latitude: 1, longitude: 2, address: 'Main Street 1' },
  formDataObj: {
    // Typed in a zone far from this device.
    appointmentDetail: { startDate: '03/06/2026', startTime: '03:30:00:AM', shiftBasedStartDate: null },
    patientInformation: { patientName: 'Jon', age: 41 },
  },
} as unknown as ServiceRequest);

describe('patch of a request', () => {
  type Edit = (request: ServiceRequest) => void;
  const patchOf = (edit: Edit, stored = loaded) => {
    const form = requestForm(stored);
    edit(form);
    return creatingPatchDoc(stored, editedRequest(form, stored));
  };

  const cases: [name: string, edit: Edit, operations: string[]][] = [
    ['nothing, whatever zone the appointment was written in', () => undefined, []],
    [
      'a field by its section',
      ({ formDataObj }) => (formDataObj!.patientInformation!.age = '42'),
      ['replace /patientInformation/age 42'],
    ],
    ['the status', (request) => (request.status = 'Arrived'), ['replace /status Arrived']],
    [
      'a new place before the fields, its time as text',
      (request) => {
        request.formDataObj!.patientInformation!.patientName = 'Joe';
        Object.assign(request.facilityLocation!, { lastTimeUpdatedLocation: new Date('2026-03-01T10:00:00Z') });
      },
      [
        'add /facilityLocation/lastTimeUpdatedLocation 2026-03-01T10:00:00.000Z',
        'replace /patientInformation/patientName Joe',
      ],
    ],
    [
      'a field that is gone',
      ({ formDataObj }) => delete formDataObj!.patientInformation!.patientName,
      ['remove /patientInformation/patientName undefined'],
    ],
  ];
  it.each(cases)('holds %s', (_name, edit, operations) => {
    const patch = patchOf(edit) as { op: string; path: string; value?: unknown }[];
    expect(patch.map(({ op, path, value }) => `${op} ${path} ${String(value)}`)).toEqual(operations);
  });

  it('holds nothing of a shift either', () => {
    const shift: ServiceRequest = {
      ...loaded,
      endDate: '2026-03-05T22:30:00Z',
      serviceRequestDurationType: { procedureBasedRequest: false, shiftBasedRequest: true },
      formDataObj: {
        appointmentDetail: {
          shiftBasedStartDate: '03/06/2026',
          shiftBasedStartTime: '03:30:00:AM',
          shiftBasedEndDate: '03/06/2026',
          shiftBasedEndTime: '11:30:00:AM',
        },
      },
    };
    expect(patchOf(() => undefined, shift)).toEqual([]);
  });

  it('moves the appointment in the record and in its section', () => {
    const paths = patchOf((request) => (request.formDataObj!.appointmentDetail!.startDate = '04/01/2026')).map(
      ({ path }) => path,
    );
    expect(paths).toContain('/startDate');
    expect(paths).toContain('/appointmentDetail/startDate');
    expect(paths.findIndex((path) => path.startsWith('/appointment'))).toBeGreaterThan(paths.indexOf('/startDate'));
  });
});
