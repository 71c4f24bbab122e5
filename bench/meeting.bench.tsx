/*
 * Measures how changes to participants reach the screen in a list of 200. `People` selects the ids
 * and three counts, while each `Line` selects its own participant and counts its draws in `draws`.
 * The measure fills the store, draws the list once and then sends small updates, timing each
 * together with its redraw. At the end the lines drawn are set against the lines that had a reason
 * to change.
 */
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { dispatch, useStore } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { ParticipantStore, type ReceivedParticipant } from '@/meeting/state';
import { type Bench, longestTask, ms, pause } from './bench';

const PEOPLE = 200;
const person = (id: number): ReceivedParticipant => ({
  id,
  meeting_id: 7,
  name: `Person Number ${id}`,
  role: id === 1 ? 'organizer' : 'participant',
  on_call_status: 'on_call',
  viewing_call: true,
  is_internet: true,
  muted: 1,
  hand_raised: null,
  person: { id: 1000 + id, name: `Person Number ${id}` },
});

/**
 * Shared by all lines and kept outside React, so that counting causes no redraw.
 */
const draws = new Map<number, number>();
function Line({ id }: { id: number }) {
  const one = useStore(ParticipantStore, () => ParticipantStore.get(id));
  draws.set(id, (draws.get(id) ?? 0) + 1);
  return (
    <li>
      {one?.name} {one?.isMuted && 'muted'} {one?.handRaised && 'hand'} {one?.activeSpeaker && 'speaks'}
    </li>
  );
}
function People() {
  const ids = useStore(ParticipantStore, () => ParticipantStore.getVisible().map(({ id }) => id));
  const [hands, waiting, phones] = useStore(ParticipantStore, () => [
    ParticipantStore.getHandRaisedCount(),
    ParticipantStore.getWaitingRoomCount(),
    ParticipantStore.getActivePhoneParticipantCount(),
  ]);
  return (
    <ul title={`${hands} ${waiting} ${phones}`}>
      {ids.map((id) => (
        <Line key={id} id={id} />
      ))}
    </ul>
  );
}

export default {
  [`${PEOPLE} people on the page, 10 partial updates a second and a new speaker each second, for 5 s`]:
    async () => {
      applyDefaultFeatureFlags();
      dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
      dispatch({
        type: 'RECEIVE_CONFERENCE_CALL',
        conferenceCall: { id: 7, conference_mode: 'CONVERSATION_MODE', participant: { participant_id: 1 } },
      });
      const everybody = Array.from({ length: PEOPLE }, (_, place) => person(place + 1));
      const start = performance.now();
      dispatch({ type: 'RECEIVE_PARTICIPANTS', participants: everybody });
      const received = performance.now() - start;
      const root = createRoot(document.body.appendChild(document.createElement('div')));
      // The first draw has to be finished before `draws` is cleared, or its 200 lines would count
      // as redrawn.
      flushSync(() => root.render(<People />));

      draws.clear();
      let wanted = 0;
      let busy = 0;
      // `flushSync` makes React draw before it returns, so the time covers the dispatch and the
      // redraw it causes.
      const timed = (work: () => void) => {
        const before = performance.now();
        flushSync(work);
        return performance.now() - before;
      };
      const measured = (work: () => void) => {
        busy = Math.max(busy, timed(work));
      };
      const longest = await longestTask(async () => {
        for (let turn = 1; turn <= 50; turn++) {
          await pause(100);
          // Turn 1 takes id 38 and turn 2 id 75. As 37 and 200 have no common divisor, the 50
          // turns reach 50 different people.
          const id = ((turn * 37) % PEOPLE) + 1;
          // Turns the present state round, so that every update is a real change to one line.
          const muted = ParticipantStore.get(id)?.isMuted ? 0 : 1;
          measured(() =>
            dispatch({ type: 'UPDATE_PARTICIPANTS', participants: [{ id, muted, msg_type: 'partial' }] }),
          );
          wanted += 1;
          // Only turns 10, 20, 30, 40 and 50 go on to a new speaker.
          if (turn % 10) continue;
          const before = ParticipantStore.getActiveSpeakerId();
          measured(() => dispatch({ type: 'RECEIVE_ACTIVE_SPEAKER', participantId: id, timeStamp: turn }));
          // A new speaker changes two lines, the one who stops and the one who starts, or one line
          // if nobody spoke before. From a silent start, `wanted` ends at 50 + 1 + 4 × 2 = 59.
          wanted += before ? 2 : 1;
        }
      });
      // Added up before the whole list is sent again, so that those redraws stay out of the sum.
      const drawn = [...draws.values()].reduce((sum, times) => sum + times, 0);
      // The whole list comes again after each change of a name.
      const again = timed(() =>
        dispatch({ type: 'RECEIVE_PARTICIPANTS', participants: everybody.map((one) => ({ ...one })) }),
      );
      root.unmount();
      return {
        'first list': ms(received),
        'longest task': ms(longest),
        'longest update with its redraw': ms(busy),
        'the list again': ms(again),
        'lines redrawn': `${drawn} (${wanted} changed)`,
      };
    },
} satisfies Bench;
