// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { dayjs } from '@/core/formats';
import { formatBytes, getIconForFile, isVideoFile, truthyOrZero, unescapeHTML } from './index';
import 'dayjs/locale/de';
import 'dayjs/locale/fr';

it('writes sizes', () => {
  // Passing formatBytes itself to map would hand it each index as the number of decimals.
  const sizes = [0, null, 'x', 1000, 1536, 1_048_576, 1.5 * 1024 ** 4].map((size) => formatBytes(size));
  expect(sizes).toEqual(['0 Bytes', '0 Bytes', '0 Bytes', '1000 Bytes', '1.5 KB', '1 MB', '1.5 TB']);
  expect(formatBytes(1536, 0)).toBe('2 KB');
  // The locale is global to dayjs, so these steps depend on their order, and the last one puts
  // English back for whatever runs next.
  dayjs.locale('de');
  expect(formatBytes(1536)).toBe('1,5 KB');
  dayjs.locale('fr');
  expect([1536, 0].map((size) => formatBytes(size))).toEqual(['1,5 Ko', '0 octets']);
  dayjs.locale('en');
});

it('knows files by their endings', () => {
  const names = ['a.b.PDF', 'clip.mov', 'pdf', 'notes.', 'x.constructor'];
  expect(names.map(getIconForFile)).toEqual(['file-pdf', 'file-video', 'file', 'file', 'file']);
  expect(isVideoFile('CLIP.MP4')).toBe(true);
});

it('takes the words out of markup, and leaves what is no text', () => {
  // The parsed document doesn't run the script, but its source counts as text content, so
  // "alert(1)" stays among the words.
  const given = ['Q&amp;A <b>now</b><script>alert(1)</script>', '', null];
  expect(given.map(unescapeHTML)).toEqual(['Q&A nowalert(1)', '', null]);
  expect([0, '', 3].map(truthyOrZero)).toEqual([0, undefined, 3]);
});
