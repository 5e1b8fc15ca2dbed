import {
  SERVICE_REQUEST_STATUS_LIST,
  ServiceRequestStatus,
  statusCountKey,
  statusQueryText,
  statusText,
  wireStatus,
} from './service-request-status';

describe('the written forms of a status', () => {
  it.each(['OnTheWay', 'On the way', 'On The Way', 'ontheway'])('knows "%s"', (status) => {
    expect(statusQueryText(status)).toBe('ontheway');
    expect(statusCountKey(status)).toBe('OnTheWay');
    expect(wireStatus(status)).toBe('OnTheWay');
    expect(statusText(status)).toBe('On the way');
  });

  it('counts escalated requests, although that is no status', () => {
    expect(statusQueryText('Escalated')).toBe('escalated');
    expect(statusCountKey('Escalated')).toBe('Escalated');
    expect(wireStatus('Escalated')).toBeUndefined();
  });

  it('offers every status as a filter', () => {
    const keys = [...Object.keys(ServiceRequestStatus), 'Escalated'];
    expect(SERVICE_REQUEST_STATUS_LIST.map(statusCountKey).sort()).toEqual(keys.sort());
  });
});
