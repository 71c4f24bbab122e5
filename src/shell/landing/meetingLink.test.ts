/*
 * Runs meetingLink over a table of addresses. Accepted ones must come back trimmed but otherwise
 * unchanged, refused ones as undefined.
 */
import { expect, it } from 'vitest';
import { meetingLink } from './meetingLink';

it.each([
  ['https://acme.velmora.example/conf/call/123456?x=1', true],
  [' https://velmora.example/conf/call/123456 ', true],
  ['http://acme.velmora.example/conf/call/123456', false],
  ['https://acme.velmora.example/conf/settings', false],
  ['https://velmora.example.evil.example/conf/call/123456', false],
  ['https://evilvelmora.example/conf/call/123456', false],
  ['https://velmora.example@evil.example/conf/call/123456', false],
  ['https://', false],
])('%s opens a meeting: %s', (text, opens) => {
  // The page counts as https, which is why the http row is refused; from an http page it would
  // pass.
  const here = { protocol: 'https:' } as Location;
  expect(meetingLink(text, 'velmora.example', here)?.href).toBe(opens ? text.trim() : undefined);
});
