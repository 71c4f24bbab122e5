import qs from 'qs';
import { describe, expect, it, vi } from 'vitest';
import { QueryString } from './index';

describe('QueryString', () => {
  it.each([
    'a=1&b[]=2&b[]=3',
    '?a=1&a=2&a=3',
    'filter[name]=x+y&filter[tags][]=%C3%A9&filter[tags][]=',
    'rows[0][id]=1&rows[0][n]=a&rows[1][id]=2',
    'a&b=&c=1=2&&e]=4',
    'year[2024]=x',
    '__proto__[x]=1&constructor=2&ok=1',
    '',
  ])('reads %j as the service does', (text) => {
    expect(QueryString.parse(text)).toEqual(qs.parse(text, { ignoreQueryPrefix: true }));
  });

  it.each([
    { ids: [1, 2], name: 'a b&c' },
    { filter: { name: 'x', tags: ['é', 'f'] }, none: undefined, empty: null, no: false },
    { since: new Date(0), list: [] },
    {},
  ])('writes %j as the service does', (query) => {
    expect(QueryString.stringify(query)).toBe(qs.stringify(query, { arrayFormat: 'brackets' }));
    expect(QueryString.stringify(query, { arrayFormat: 'indices' })).toBe(qs.stringify(query));
  });

  it('takes one-off parameters out of the address', () => {
    const replace = vi.fn();
    const take = (search: string, remember = false) =>
      QueryString.parseAndRemove({ pathname: '/c', search }, ['joinToken', 'name'], { replace }, remember);
    expect([take('?name=&x=1'), replace.mock.calls.length]).toEqual([{}, 0]);
    expect(take('?join_token=t&name=N&x=1', true)).toEqual({ joinToken: 't', name: 'N' });
    expect(replace).toHaveBeenCalledExactlyOnceWith({ pathname: '/c', search: '?x=1' });
    expect(QueryString.getHistory()).toEqual({ joinToken: 't', name: 'N' });
    QueryString.clearHistory();
    expect([QueryString.getHistory(), QueryString.parseAndRemove(null, ['name'])]).toEqual([{}, {}]);
  });
});
