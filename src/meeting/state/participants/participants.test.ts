import { beforeEach, expect, it } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { ConferenceCall } from '../conference';
import { ParticipantStore, type ReceivedParticipant } from './index';

const person = (id: number, fields: Partial<ReceivedParticipant> = {}): ReceivedParticipant => ({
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

beforeEach(() => {
  applyDefaultFeatureFlags();
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  dispatch({
    type: 'RECEIVE_CONFERENCE_CALL',
    conferenceCall: { id: 7, conference_mode: 'CONVERSATION_MODE', participant: { participant_id: 1 } },
  });
});
const receive = (...participants: ReceivedParticipant[]) =>
  dispatch({ type: 'RECEIVE_PARTICIPANTS', participants });
const update = (...participants: ReceivedParticipant[]) =>
  dispatch({ type: 'UPDATE_PARTICIPANTS', participants });

it('knows who is there after the list has arrived, and follows the changes', () => {
  receive(person(1), person(2, { role: 'moderator' }));
  expect(ParticipantStore.isLoaded()).toBe(true);
  expect(ParticipantStore.getVisible().map(({ id }) => id)).toEqual([1, 2]);
  update({ id: 2, msg_type: 'partial', muted: 0 });
  expect(ParticipantStore.get(2)?.isMuted).toBe(false);
  expect(ConferenceCall.getParticipantId()).toBe(1);
});
