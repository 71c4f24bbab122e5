/*
 * Checks that webAddress completes bare hosts, keeps a port from passing for a scheme, and refuses
 * schemes other than http and https.
 */
import { expect, it } from 'vitest';
import { webAddress } from './webAddress';

it.each([
  ['oskar.example/about', 'https://oskar.example/about'],
  ['oskar.example:8080', 'https://oskar.example:8080/'],
  ['http://oskar.example', 'http://oskar.example/'],
  [' javascript:alert(1)', undefined],
  ['data:text/html,x', undefined],
  ['', undefined],
])('%s leads to %s', (typed, address) => expect(webAddress(typed)).toBe(address));
