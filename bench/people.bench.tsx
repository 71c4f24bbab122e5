/*
 * Fills the stores with a call of 500 people, mounts the people panel once, and takes three
 * measures from it in turn: the first drawing, the keys typed into its search field, and the
 * longest task while updates stream in. The people are dispatched before the panel is mounted, so
 * the first figure is that of a full list.
 */
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { MemoryRouter } from 'react-router';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { ParticipantsPanel } from '@/meeting/sidebar/people/ParticipantsPanel';
import type { ReceivedParticipant } from '@/meeting/state';
import '@/ui/base.css';
import { InEnglish } from '@/ui/text/InEnglish';
import { type Bench, frame, longestTask, ms, pause } from './bench';

const PEOPLE = 500;
const ROUNDS = 8;
const FIRST = ['Ines', 'Kwame', 'Marta', 'Oskar', 'Rafael', 'Joanne', 'Amara', 'Jonas', 'Priya', 'Tomas'];
const LAST = [
  'Duarte',
  'Boateng',
  'Lindqvist',
  'Lund',
  'Quispe',
  'Anand',
  'Okafor',
  'Weber',
  'Nair',
  'Novak',
];

/** Every fifth has called in, and is known by a number alone. */
const person = (id: number): ReceivedParticipant => {
  const number = `+1415555${String(id).padStart(4, '0')}`;
  const isPhone = id % 5 === 0;
  // The last digit of the id picks the first name and the tens digit the last name: 12 becomes
  // Marta Boateng 12. These pairs repeat after a hundred ids, so the id at the end keeps the names
  // apart.
  return {
    id,
    meeting_id: 7,
    name: isPhone ? number : `${FIRST[id % 10]} ${LAST[Math.floor(id / 10) % 10]} ${id}`,
    role: id === 1 ? 'organizer' : 'participant',
    on_call_status: 'on_call',
    viewing_call: !isPhone,
    is_internet: !isPhone,
    ...(isPhone && { e164_ani: number }),
    muted: 1,
    hand_raised: null,
  };
};

/**
 * React puts its own value property on an input to notice changes. Assigning through that would
 * make the input event look like no change, so the prototype's setter is used.
 */
const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set;

/** Types as a person does, and gives how long each key took until the list that it asks for was laid out. */
async function type(field: HTMLInputElement, texts: readonly string[]) {
  const times: number[] = [];
  for (const text of texts) {
    await frame();
    const start = performance.now();
    flushSync(() => {
      setValue?.call(field, text);
      field.dispatchEvent(new Event('input', { bubbles: true }));
    });
    // Asking for a box forces the browser to lay the page out at once, so that the layout falls
    // within the time.
    field.getBoundingClientRect();
    times.push(performance.now() - start);
  }
  return times;
}

export default {
  [`a list of ${PEOPLE} people, a hundred of them telephones`]: async () => {
    applyDefaultFeatureFlags();
    dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
    dispatch({
      type: 'RECEIVE_CONFERENCE_CALL',
      conferenceCall: { id: 7, conference_mode: 'CONVERSATION_MODE', participant: { participant_id: 1 } },
    });
    const everybody = Array.from({ length: PEOPLE }, (_, place) => person(place + 1));
    dispatch({ type: 'RECEIVE_PARTICIPANTS', participants: everybody });
    const place = document.body.appendChild(document.createElement('div'));
    place.className = 'panel';
    place.style.height = '800px';
    const root = createRoot(place);
    const start = performance.now();
    flushSync(() =>
      root.render(
        <MemoryRouter>
          <InEnglish>
            <ParticipantsPanel />
          </InEnglish>
        </MemoryRouter>,
      ),
    );
    while (place.querySelectorAll('[role=row]').length < 10) await frame();
    const drawn = performance.now() - start;

    const field = place.querySelector('input') as HTMLInputElement;
    const words = ['joanne duarte', '(415) 55', 'nobody here'];
    // Each word is typed letter by letter and then cleared: 13, 8 and 11 characters, with an empty
    // text after each, make 35 keys.
    const texts = words.flatMap((word) => [...word].map((_, end) => word.slice(0, end + 1)).concat(''));
    // other programs only ever make it slower
    const rounds: number[][] = [];
    while (rounds.length < ROUNDS) rounds.push(await type(field, texts));
    // Each key counts with its quickest round: 9, 6 and 7 ms give 6. Sorting then drops the order
    // of typing.
    const times = texts
      .map((_, key) => Math.min(...rounds.map((round) => round[key] ?? 0)))
      .sort((a, b) => a - b);

    const busy = await longestTask(async () => {
      for (let turn = 0; turn < 40; turn++) {
        // Steps of 37 through 500 spread the changes over the list: ids 1, 38, 75 and on, none of
        // them twice in 40 turns.
        const id = ((turn * 37) % PEOPLE) + 1;
        dispatch({ type: 'UPDATE_PARTICIPANTS', participants: [{ id, muted: 0, msg_type: 'partial' }] });
        dispatch({ type: 'RECEIVE_ACTIVE_SPEAKER', participantId: id, timeStamp: turn + 1 });
        await pause(50);
      }
    });
    const held = place.querySelectorAll('[role=row]').length;
    root.unmount();
    place.remove();
    return {
      'first drawn after': ms(drawn),
      'a key, median': ms(times[Math.floor(times.length / 2)] ?? 0),
      'a key, longest': ms(times.at(-1) ?? 0),
      'longest task with 20 updates a second': ms(busy),
      'lines held': held,
    };
  },
} satisfies Bench;
