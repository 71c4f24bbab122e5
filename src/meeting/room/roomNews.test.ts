/*
 * Feeds pairs of facts to roomNews and compares the message ids it returns, in their order.
 */
import { expect, it } from 'vitest';
import { type OwnFacts, roomNews } from './roomNews';

it('tells at the door how one comes in, then only what changes, and the end', () => {
  const outside: OwnFacts = {
    place: 'outside',
    isMuted: true,
    isSeen: false,
    isSharing: false,
    isHandUp: false,
  };
  const inside: OwnFacts = { ...outside, place: 'inside' };
  const left: OwnFacts = { ...inside, place: 'left', isSeen: true };
  const said = (before: OwnFacts, now: OwnFacts) =>
    roomNews(before, now).map((id) => id.replace('room_voice.', ''));
  // Leaving says only that, although isSeen changes in the same step. Once the viewer has left, a
  // changed microphone is no news, just as it is none while they are still outside.
  expect([
    said(outside, { ...outside, isMuted: false }),
    said(outside, inside),
    said(inside, { ...inside, isMuted: false, isHandUp: true }),
    said(inside, inside),
    said(inside, left),
    said(left, { ...left, isMuted: false }),
    said(inside, { ...left, place: 'removed' }),
  ]).toEqual([[], ['joined', 'muted', 'camera_off'], ['unmuted', 'hand_up'], [], ['left'], [], ['removed']]);
});
