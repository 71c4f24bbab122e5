/*
 * Checks that installing the library spares one the page already has.
 */
import { expect, test } from 'vitest';
import { CONFERENCING_GLOBAL } from './constants';
import { installConferencingLibrary } from './library';
import { conferencingLibrary } from './pageGlobal';

// On an empty page, the very object returned is the one found there.
test('a page that brings its own library keeps it', () => {
  const own = { [CONFERENCING_GLOBAL]: { own: true } };
  installConferencingLibrary(own);
  expect(conferencingLibrary(own)).toEqual({ own: true });
  const page = {};
  expect(installConferencingLibrary(page)).toBe(conferencingLibrary(page));
});
