// @vitest-environment jsdom
import { cleanup, render } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { SessionKeys } from '@/core/constants';
import { Platform } from '@/core/platform';
import { openMeeting } from '@/meeting/state/testMeeting';
import { Organization } from '@/session/organization';
import { MeetingApp } from './MeetingApp';

// The parts that MeetingApp draws are replaced by empty ones, so the test sees only what becomes
// of the stored session value.
vi.mock('./PostCallPage', () => ({ PostCallPage: () => null }));
vi.mock('./MeetingAppContainer', () => ({ MeetingAppContainer: () => null }));
vi.mock('./RoomVoice', () => ({ RoomVoice: () => null }));
vi.mock('@/meeting/breakout', () => ({ ClosedRoom: () => null }));
vi.mock('@/meeting/join', () => ({ MediaContainerGate: () => null, SecurityGuard: () => null }));
// This one hands its children through, because returning null would also keep whatever MeetingApp
// puts inside the gate from rendering.
vi.mock('@/meeting/app-offer', () => ({ AppLaunchGate: ({ children }: { children: unknown }) => children }));

afterEach(cleanup);

test.each([
  ['the meeting that is over already', { is_active: false, is_past: true }, false],
  ['an open meeting', { is_active: true }, true],
  ['a closed room, on the way back', { is_past: true, is_breakout: true, breakout_closed: true }, true],
])('whoever is sent to %s keeps how they were, or not: %#', (_, call, isKept) => {
  vi.spyOn(Organization, 'isWatchParty').mockReturnValue(false);
  // The row is spread last, so its own is_active wins. The third row gives none and stays inactive
  // and past like the first: only its breakout flags set it apart.
  openMeeting({ is_active: false, ...call });
  Platform.setSessionValue(SessionKeys.ROOM_CHANGE, '{"cameraOn":true}');
  render(
    <MemoryRouter>
      <MeetingApp />
    </MemoryRouter>,
  );
  // Only the presence of the entry is compared, not its content.
  expect(Platform.getSessionValue(SessionKeys.ROOM_CHANGE) !== null).toBe(isKept);
});
