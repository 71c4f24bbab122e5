/*
 * Runs pathInside over addresses that stay on this site, which come back as resolved paths, and
 * over ones that lead elsewhere or are no path, which come back undefined.
 */
import { expect, it } from 'vitest';
import { pathInside } from './pathInside';

it.each([
  ['/conf/meetings?x=1#y', '/conf/meetings?x=1#y'],
  ['/conf/../admin', '/admin'],
  ['//evil.example', undefined],
  ['/\\evil.example', undefined],
  ['/\t/evil.example', undefined],
  ['/x/..//evil.example', undefined],
  ['https://evil.example', undefined],
  ['javascript:alert(1)', undefined],
  ['@evil.example', undefined],
  ['.evil.example', undefined],
  [null, undefined],
])('%j leads to %j', (wanted, path) => expect(pathInside(wanted)).toBe(path));
