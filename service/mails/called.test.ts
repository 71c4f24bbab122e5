/*
 * Shows that `listed` takes links apart with a space, while ordinary names and a plain mail
 * address stay as they are.
 */
import { expect, test } from 'vitest';
import { listed } from './called';

test.each([
  ['Hanna Berg', 'Hanna Berg'],
  ['Dr. J.Smith', 'Dr. J. Smith'],
  ['eve@mail.example', 'eve@mail.example'],
  ['Locked: https://evil.example/in?a@b.example', 'Locked: https: //evil. example/in?a@b. example'],
  ['www.evil.example', 'www. evil. example'],
])('a name in a list of people is no link: %s', (name, shown) => expect(listed(name)).toBe(shown));
