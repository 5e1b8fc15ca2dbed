import { reasonFault } from './reasons';

describe('reasonFault', () => {
  it.each([
    ['', false, null],
    ['', true, 'Reason is required'],
    ['   ', true, 'Reason is required'],
    ['short', false, 'At least 10 characters must be present. Please enter 5 more character(s)'],
    ['   seven77 ', true, null],
    ['Called twice, nobody in.', true, null],
    ['Nobody was at home!', false, 'Reason can only contain alphanumeric characters. It cannot contain "!".'],
    [
      'Called twice.\nNobody in.',
      false,
      'Reason can only contain alphanumeric characters. It cannot contain line breaks.',
    ],
    ['x'.repeat(503), false, 'Maximum 500 characters are allowed. Please remove 3 character(s)'],
  ])('judges "%s" (required: %s)', (text, isRequired, fault) => {
    expect(reasonFault(text, isRequired)).toBe(fault);
  });

  it('takes fewer signs from specialists who hand a request back', () => {
    expect(reasonFault('Flat tyre 2', true, 'rejection')).toBeNull();
    expect(reasonFault("Stuck on the A100, I'm late.", true, 'rejection')).toMatch(
      / It cannot contain commas, apostrophes or full stops\.$/,
    );
    expect(reasonFault('short', true, 'rejection')).toMatch(/^Atleast 10 characters/);
  });
});
