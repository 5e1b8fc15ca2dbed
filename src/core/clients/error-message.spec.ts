import { HttpErrorResponse } from '@angular/common/http';
import { getErrorMessage } from './error-message';

const general = 'An error occurred, please try again later';

describe('getErrorMessage', () => {
  it.each<[string, unknown, string]>([
    ['the body errorMessage first', { errorMessage: 'Slot is taken', message: 'Conflict' }, 'Slot is taken'],
    ['else the body message', { errorMessage: '', message: 'Conflict' }, 'Conflict'],
    ['a text body read as JSON', '{"errorMessage":"Slot is taken"}', 'Slot is taken'],
    ['a text body with a message', '{"message":"Conflict"}', 'Conflict'],
    ['the answer in place of a file', new TextEncoder().encode('{"message":"Conflict"}').buffer, 'Conflict'],
    ['JSON without either', '{"status":400}', general],
    ['JSON null', 'null', general],
    ['HTML', '<html><body>Bad gateway</body></html>', general],
    ['an empty text', '', general],
    ['no body', null, general],
    ['a message that is no text', { errorMessage: { code: 4 } }, general],
    ['a call without an answer', new ProgressEvent('error'), general],
    ['a refused connection', new TypeError('Failed to fetch'), general],
  ])('reads %s', (_, body, text) => {
    expect(getErrorMessage(new HttpErrorResponse({ error: body, status: 400, statusText: 'Bad Request' }))).toBe(text);
  });

  it('tells of an expired sign-in what is still true after the next one', () => {
    const error = { errorMessage: 'Please sign in again' };
    expect(getErrorMessage(new HttpErrorResponse({ error, status: 401 }))).toContain('Please take the step again');
  });

  it.each([undefined, null, 'text', new Error('internal')])('never throws: %s', (error) => {
    expect(getErrorMessage(error)).toBe(general);
  });
});
