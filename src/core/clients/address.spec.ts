import { contactAddress, path, query } from './address';

describe('path', () => {
  it.each([
    ['ann@example.com', 'ann@example.com'],
    ["o'neil+test@example.com", "o'neil+test@example.com"],
    ['a/b\\c', 'a%2Fb%5Cc'],
    ['x?role=admin#top', 'x%3Frole=admin%23top'],
    ['%2e%2e', '%252e%252e'],
    ['../../user', '..%2F..%2Fuser'],
    ['a b\u00e9', 'a%20b%C3%A9'],
    [0, '0'],
  ])('keeps %s in one segment', (value, written) => {
    const address = path`user/api/${value}/status/${7}`;
    expect(address).toBe(`user/api/${written}/status/7`);
    expect(new URL(address, 'https://example.com/base/').pathname).toBe(`/base/${address}`);
  });

  it.each(['', '.', '..', null, undefined])('refuses %s', (value) => {
    expect(() => path`user/api/${value}`).toThrow();
  });
});

it('writes to one address and calls one number, whatever they hold', () => {
  expect(contactAddress('mailto', 'nora.o+north@example.org')).toBe('mailto:nora.o+north@example.org');
  expect(contactAddress('mailto', 'a@b.c,d@e.f?bcc=g')).toBe('mailto:a@b.c%2Cd@e.f%3Fbcc%3Dg');
  expect(contactAddress('tel', '+49 30#1')).toBe('tel:+49%2030%231');
});

describe('query', () => {
  it('sends what is there, empty values included, and leaves out what is absent', () => {
    const params = query({
      Status: ['requested', 'ontheway'],
      Tags: [],
      SearchReq: '',
      IsPriority: false,
      PageSize: 0,
      MinDate: null,
      MaxDate: undefined,
    });
    expect(params.toString()).toBe('Status=requested,ontheway&Tags=&SearchReq=&IsPriority=false&PageSize=0');
  });

  it('lets no value change the query', () => {
    const address = new URL(`https://example.com/?${query({ a: '1+1 & b=2#c', token: 'x+/=%20' })}`);
    expect([...address.searchParams]).toEqual([
      ['a', '1+1 & b=2#c'],
      ['token', 'x+/=%20'],
    ]);
  });
});
