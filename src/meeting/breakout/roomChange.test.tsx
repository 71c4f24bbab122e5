// @vitest-environment jsdom
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { InCallModalsStore, ParticipantActions } from '@/meeting/state';
import { openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { useRoomChange } from './useRoomChange';

afterEach(cleanup);

test('follows only invitations that come while one is in the room', () => {
  vi.spyOn(ParticipantActions, 'leaveConference').mockImplementation(() => {});
  const went = vi.spyOn(ParticipantActions, 'changeRooms').mockImplementation(() => {});
  const rooms = () => went.mock.calls.map(([address]) => address);
  const invite = (instant_breakout_invitation: number | null, asked: number | null = null) =>
    act(() =>
      update(person(1, { instant_breakout_invitation, breakout_invitation_conference_call_id: asked })),
    );
  openMeeting();
  receive(person(1, { instant_breakout_invitation: 44, breakout_invitation_conference_call_id: 50 }));
  renderHook(useRoomChange);
  invite(44, 50);
  expect([rooms(), InCallModalsStore.getActive()], 'they have just come back from it').toEqual([[], null]);
  invite(null);
  invite(44, 50);
  expect([rooms(), InCallModalsStore.getActive(), InCallModalsStore.getData()]).toEqual([
    ['/breakout/44'],
    'IN_CALL_MODALS_BREAKOUT_INVITATION',
    expect.objectContaining({ invitation: 50, isOnCall: true, isMuted: true, cameraOn: false }),
  ]);
});
