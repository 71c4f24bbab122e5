// @vitest-environment jsdom
import { act, cleanup, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { ParticipantActions } from '@/meeting/state';
import { openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { BreakoutInvitationFollower } from './BreakoutInvitationFollower';

// Unmounts the follower of one row, so that it doesn't react to the shared stores while the next
// row runs.
afterEach(cleanup);

// Each row holds the end of the test's name, what happens before rendering, and whether the camera
// is expected to be on.
test.each([
  ['had chosen that', () => {}, true],
  [
    'had been inside with it',
    () => {
      // Having joined makes the follower ask the media store for the camera, so the false below
      // wins over the deferredCamera that is passed in.
      dispatch({ type: 'VIDEO_JOIN_CONFERENCE_SUCCESS' });
      dispatch({ type: 'CAMERA_WANTED', isWanted: false });
    },
    false,
  ],
])('whoever waits is taken along once, heard, and seen if they %s', (_, before, isSeen) => {
  vi.spyOn(Logger, 'error').mockReturnValue();
  const leave = vi.spyOn(ParticipantActions, 'leaveConference').mockReturnValue();
  const go = vi.spyOn(ParticipantActions, 'changeRooms').mockReturnValue();
  openMeeting();
  receive(person(1, { on_call_status: 'never_on_call', waiting_room_status: 1 }));
  before();
  render(<BreakoutInvitationFollower autoOnCall autoUnmute deferredCamera />);
  expect(go).not.toHaveBeenCalled();
  // The second invitation, 45, arrives after 44 has been handled and must change nothing.
  for (const instant_breakout_invitation of [44, 45])
    act(() => update(person(1, { on_call_status: 'never_on_call', instant_breakout_invitation })));
  expect(leave).toHaveBeenCalledTimes(1);
  // The first true comes from autoOnCall, as the viewer was never on a call. The false means not
  // muted, which autoUnmute brings about, and the empty list holds the cameras known.
  expect(go.mock.calls).toEqual([['/breakout/44', true, isSeen, false, []]]);
});
