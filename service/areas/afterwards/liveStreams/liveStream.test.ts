/*
 * Feeds a made film to LiveStream alone and checks the header, the numbered parts and the playlist
 * that come out.
 */
import { expect, it } from 'vitest';
import { film } from '../../../testing/film';
import { LiveStream } from './LiveStream';

it('cuts a film that comes in pieces of any length into parts, and forgets the old ones', () => {
  const stream = new LiveStream();
  const { header, fragments } = film(20);
  const bytes = Buffer.concat([header, ...fragments]);
  const PIECE = 77;
  for (let at = 0; at < bytes.length; at += PIECE) stream.add(bytes.subarray(at, at + PIECE));
  expect(stream.getHeader()).toEqual(header);
  // Twenty parts are numbered 0 to 19 and twelve are kept, so 8 is the oldest left.
  expect([3, 8, 19, 20].map((number) => stream.getPart(number))).toEqual([
    undefined,
    fragments[8],
    fragments[19],
    undefined,
  ]);
  const list = stream.getList().split('\n');
  // Six parts are listed, so the list begins at 14.
  expect(list.slice(2, 7)).toEqual([
    '#EXT-X-TARGETDURATION:2',
    '#EXT-X-MEDIA-SEQUENCE:14',
    '#EXT-X-MAP:URI="header.mp4"',
    '#EXTINF:2.000,',
    '14.m4s',
  ]);
  expect(list).not.toContain('#EXT-X-ENDLIST');
  stream.end();
  expect(stream.getList()).toContain('#EXT-X-ENDLIST');
});

it('refuses what is no film', () => {
  expect(() => new LiveStream().add(Buffer.from('<html>no film</html>'))).toThrow();
});
