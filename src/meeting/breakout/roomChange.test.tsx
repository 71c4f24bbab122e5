// @vitest-environment jsdom
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { SessionKeys } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { InCallModalsStore, ParticipantActions } from '@/meeting/state';
import { openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { useRoomChange } from './useRoomChange';

afterEach(cleanup);

test('follows only invitations that come while one is in the room', () => {
  // Both ways out are replaced by mocks that do nothing, so the viewer stays in the meeting and
  // only the addresses are recorded.
  vi.spyOn(ParticipantActions, 'leaveConference').mockImplementation(() => {});
  const went = vi.spyOn(ParticipantActions, 'changeRooms').mockImplementation(() => {});
  const rooms = () => went.mock.calls.map(([address]) => address);
  const invite = (instant_breakout_invitation: number | null, asked: number | null = null) =>
    act(() =>
      update(person(1, { instant_breakout_invitation, breakout_invitation_conference_call_id: asked })),
    );
  openMeeting();
  // Both invitations are there before the hook first renders, so it remembers them as old ones.
  receive(person(1, { instant_breakout_invitation: 44, breakout_invitation_conference_call_id: 50 }));
  renderHook(useRoomChange);
  invite(44, 50);
  expect([rooms(), InCallModalsStore.getActive()], 'they have just come back from it').toEqual([[], null]);
  // Taking them back makes the hook forget what it saw first. Without this step the same 44 and 50
  // would still count as old, and the next call would lead nowhere.
  invite(null);
  invite(44, 50);
  // The instant invitation is followed at once, whereas the one to room 50 only opens a dialog.
  expect([rooms(), InCallModalsStore.getActive(), InCallModalsStore.getData()]).toEqual([
    ['/breakout/44'],
    'IN_CALL_MODALS_BREAKOUT_INVITATION',
    expect.objectContaining({ invitation: 50, isOnCall: true, isMuted: true, cameraOn: false }),
  ]);
});

test('goes where the service sends it, once, and back only from a room', () => {
  vi.spyOn(ParticipantActions, 'leaveConference').mockImplementation(() => {
    // whoever has left is on no call any more, and not to be heard
    update(person(1, { on_call_status: 'left_call', viewing_call: false, muted: 1 }));
  });
  // Spying on a method that is still spied on gives back the same mock, so calls from the test
  // before could be counted here. `mockReset` clears them, and the empty implementation has to be
  // set again after it.
  const went = vi
    .spyOn(ParticipantActions, 'changeRooms')
    .mockReset()
    .mockImplementation(() => {});
  const order = (next: number | null, role: 'participant' | 'moderator' = 'participant') =>
    act(() =>
      update(
        person(1, {
          role,
          muted: 0,
          breakout_invitation_conference_call_id: 50,
          new_breakout_invitation_conference_call_id: next,
        }),
      ),
    );
  openMeeting();
  receive(person(1, { muted: 0 }));
  const { unmount } = renderHook(useRoomChange);
  // -1 means back to the meeting, which leads nowhere for someone who isn't in a breakout room.
  order(-1);
  // 50 is also the room of the open invitation, so the dialog asks about it and nobody is sent.
  order(50);
  expect(went, 'they are in the meeting already, or asked').not.toHaveBeenCalled();
  // The hook remembers in a ref that it is on the way, so the second half needs a freshly mounted
  // one, now inside room 50.
  unmount();

  openMeeting({ id: 50, is_breakout: true, primary_path: '/conf/call/7' });
  receive(person(1, { meeting_id: 50, muted: 0 }));
  renderHook(useRoomChange);
  order(51, 'moderator');
  expect(went, 'moderators go where they like').not.toHaveBeenCalled();
  // Now a participant, and 51 differs from the invitation to 50, so the order is followed. The
  // order back and the closing that come after would both lead to `/conf/call/7`, but the viewer
  // is already on the way, so one call is recorded.
  order(51);
  order(-1);
  act(() => dispatch({ type: 'CLOSE_BREAKOUT' }));
  expect(went.mock.calls).toEqual([['/breakout/51', true, false, false, []]]);
});

test('takes whoever was cut off while their room closed back as they were before', () => {
  vi.spyOn(ParticipantActions, 'leaveConference').mockImplementation(() => {});
  vi.spyOn(ParticipantActions, 'changeRooms').mockImplementation(() => {});
  const presence = { isOnCall: true, cameraOn: true, isMuted: false };
  openMeeting({ id: 50, is_breakout: true, primary_path: '/conf/call/7' });
  receive(person(1, { meeting_id: 50 }));
  // The state from before the cut is kept together with the meeting it belongs to, here the same
  // room 50. The meeting's number is not part of what is expected at the end.
  Platform.setSessionValue(SessionKeys.PRESENCE, JSON.stringify({ meeting: 50, ...presence }));
  renderHook(useRoomChange);
  const gone = { on_call_status: 'left_call', viewing_call: false } as const;
  // Being cut off and being ordered back arrive in one update, so the viewer has already left when
  // the hook acts, and it turns to the stored state.
  act(() => update(person(1, { ...gone, new_breakout_invitation_conference_call_id: -1 })));
  expect(JSON.parse(Platform.getSessionValue(SessionKeys.ROOM_CHANGE)!)).toEqual(presence);
});

test('asks no moderator into a room, and takes the question back with the invitation', () => {
  openMeeting();
  receive(person(1));
  renderHook(useRoomChange);
  const asked = (fields: object) => {
    act(() => update(person(1, fields)));
    return InCallModalsStore.getActive();
  };
  expect(asked({ role: 'moderator', breakout_invitation_conference_call_id: 50 })).toBeNull();
  // The room has to be another one than 50: the effect runs again only when the invitation
  // changes, not when the role does.
  expect(asked({ breakout_invitation_conference_call_id: 51 })).toBe('IN_CALL_MODALS_BREAKOUT_INVITATION');
  // Without an invitation the effect's cleanup runs, and that hides the dialog.
  expect(asked({ breakout_invitation_conference_call_id: null })).toBeNull();
});
