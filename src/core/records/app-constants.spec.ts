import { AppConstants, keepsPattern } from './app-constants';

describe('patterns', () => {
  it.each<[keyof typeof AppConstants, string[], string[]]>([
    ['EditSRNameRegex', ['Nora', "O'Neil", 'Mary-Ann St. John '], ['', ' Nora', '-a', 'R2', 'Zoë']],
    ['FullNameRegex', ['', "Nora O'Neil", 'Dr. Lind, A.', "a'.b"], ['R2', "'a", "a''b", 'a..b', "a.'b"]],
    ['ContactNumberRegex', ['12345', '1 2 3 4 5 ', '+49 170 123'], ['1234', '123  45', '+ 12345', '12-345', '12345  ']],
    ['OvelContactNumberRegex', ['12345', '49 170 123 '], ['+49 170 123', '1234']],
    [
      'EmailRegex',
      ['a@b.de', "nora.o'neil+north@example.org", 'nora.o’neil@mail.example.org', '-a_b@x-y.z_1.org'],
      ['nora..b@example.org', '.a@b.de', 'a.@b.de', 'a@b.d', 'a@b', 'a b@c.de', 'a@b@c.de', 'a@_b.de'],
    ],
    ['TagNameRegex', ['Tag1', 'x'.repeat(50)], ['Tag', 'x'.repeat(51)]],
    ['EscalationWaitingTimeFormatRegex', ['96:00', '00:59'], ['9:00', '10:60']],
  ])('%s', (name, good, bad) => {
    const pattern = AppConstants[name] as string | RegExp;
    expect(good.filter((value) => !keepsPattern(value, pattern))).toEqual([]);
    expect(bad.filter((value) => keepsPattern(value, pattern))).toEqual([]);
  });

  it('refuse a long value at once', () => {
    const started = performance.now();
    for (const pattern of [AppConstants.EditSRNameRegex, AppConstants.FullNameRegex]) {
      expect(keepsPattern('a'.repeat(5000) + '1', pattern)).toBe(false);
    }
    for (const pattern of [AppConstants.ContactNumberRegex, AppConstants.OvelContactNumberRegex]) {
      expect(keepsPattern('1'.repeat(5000) + 'a', pattern)).toBe(false);
    }
    expect(keepsPattern('a'.repeat(5000), AppConstants.EmailRegex)).toBe(false);
    expect(performance.now() - started).toBeLessThan(1000);
  });
});
