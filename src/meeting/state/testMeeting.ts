/*
 * Sets up a meeting for tests and builds and sends its participants. The fake IndexedDB is
 * imported first, so that it is in place before the program's modules are evaluated.
 */
import 'fake-indexeddb/auto';
import { vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { type ConferenceCallRecord, ParticipantsChannel, type ReceivedParticipant } from './index';

/** For tests: a loaded meeting in which the viewer is participant 1. */
export function openMeeting(conferenceCall: ConferenceCallRecord = {}): void {
  applyDefaultFeatureFlags();
  // Comes before the conference call, which it would otherwise wipe out again.
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  dispatch({
    type: 'RECEIVE_CONFERENCE_CALL',
    conferenceCall: {
      id: 7,
      conference_mode: 'CONVERSATION_MODE',
      participant: { participant_id: 1, token: 'key' },
      ...conferenceCall,
    },
  });
}

/**
 * The given fields come last and win over the defaults, so a test names only what matters to it.
 */
export const person = (id: number, fields: Partial<ReceivedParticipant> = {}): ReceivedParticipant => ({
  id,
  meeting_id: 7,
  name: `Person ${id}`,
  role: 'participant',
  on_call_status: 'on_call',
  viewing_call: true,
  muted: 1,
  hand_raised: null,
  ...fields,
});

export const receive = (...participants: ReceivedParticipant[]) =>
  dispatch({ type: 'RECEIVE_PARTICIPANTS', participants });
export const update = (...participants: ReceivedParticipant[]) =>
  dispatch({ type: 'UPDATE_PARTICIPANTS', participants });

/** What the participants channel is told from now on: "mute_participant {…}". */
export function hearCommands(): string[] {
  // The same array is returned and filled later, so callers see commands that come after this
  // call. The mock replaces `perform`, and nothing goes out.
  const heard: string[] = [];
  vi.spyOn(ParticipantsChannel, 'perform').mockImplementation((action, data = {}) => {
    const said = Object.keys(data).length > 0 ? ` ${JSON.stringify(data)}` : '';
    heard.push(action + said);
  });
  return heard;
}
