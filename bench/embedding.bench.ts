/*
 * Measures what it costs a meeting page to keep a host page informed about 300 people. A pretended
 * opener counts the messages; it is in place before `enable` is called, and the call is dispatched
 * before its participants. The arrival of everybody is timed first, then three seconds in which 20
 * people speak and one changes.
 */
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import type { ReceivedParticipant } from '@/meeting/state';
import { enable } from '@/sdk/Room';
import { type Bench, longestTask, ms, pause } from './bench';

const PEOPLE = 300;
const SPEAKERS = 20;
const LEVELS = 10;
const SECONDS = 3;

const person = (id: number): ReceivedParticipant => ({
  id,
  meeting_id: 7,
  name: `Person ${id}`,
  role: 'participant',
  on_call_status: 'on_call',
  viewing_call: true,
  is_internet: true,
  muted: 1,
  hand_raised: null,
});

/** A page around this one that only counts what it is told. */
function listenAsHost(): () => number {
  let heard = 0;
  const postMessage = (data: object) => {
    // A real `postMessage` clones its data. Doing so here keeps that cost in the measured tasks
    // and throws on data that can't be cloned.
    structuredClone(data);
    heard += 1;
  };
  Object.assign(window, { opener: { closed: false, location: { origin: location.origin }, postMessage } });
  return () => heard;
}

export default {
  [`a host page that follows ${PEOPLE} people, ${SPEAKERS} of whom speak`]: async () => {
    applyDefaultFeatureFlags();
    dispatch({
      type: 'RECEIVE_CONFERENCE_CALL',
      conferenceCall: { id: 7, is_active: true, participant: { participant_id: 1, token: 'key' } },
    });
    const people = Array.from({ length: PEOPLE }, (_, index) => person(index + 1));
    const heard = listenAsHost();
    const arrival = await longestTask(async () => {
      enable(null, true);
      dispatch({ type: 'RECEIVE_PARTICIPANTS', participants: people });
      await pause(100);
    });
    // Messages about the arrival are subtracted, so the rate covers the speech alone.
    const before = heard();
    const speech = await longestTask(async () => {
      // 30 rounds of 20 levels, 100 ms apart, make about 200 levels a second.
      for (let round = 1; round <= LEVELS * SECONDS; round += 1) {
        // Ids 2 to 21 speak; id 1 is the page's own participant. The level runs from 0.1 to 0.9
        // and differs from the round before, so no dispatch repeats a known value.
        for (let id = 2; id < SPEAKERS + 2; id += 1)
          dispatch({ type: 'AUDIO_LEVEL_CHANGED', participantId: id, audioLevel: (round % 9) / 10 + 0.1 });
        // One of them changes: nothing is told of the other 299.
        dispatch({ type: 'UPDATE_PARTICIPANTS', participants: [{ ...person(2), muted: round % 2 ? 0 : 1 }] });
        await pause(1000 / LEVELS);
      }
    });
    return {
      'longest task, all arrive': ms(arrival),
      'longest task, 200 levels a second': ms(speech),
      'messages a second': Math.round((heard() - before) / SECONDS),
    };
  },
} satisfies Bench;
