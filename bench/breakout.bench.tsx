/*
 * Measures how long the page stands still while 300 people are planned into 50 breakout rooms. The
 * one case fills the stores by dispatch, mounts the grid in a div of its own and drives it with
 * drag, input, click and key events. All steps share that grid, so their order matters: the first
 * leaves it open for the rest. Each passes its work to longestOf and gets back one figure in ms.
 */
import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import { MemoryRouter } from 'react-router';
import { dispatch, useStore } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { getPeople } from '@/meeting/breakout/people';
import { addRooms, fillRooms, type Plan } from '@/meeting/breakout/plan';
import { RoomGrid } from '@/meeting/breakout/RoomGrid';
import '@/meeting/breakout/breakouts.css';
import { ParticipantStore, type ReceivedParticipant } from '@/meeting/state';
import '@/ui/base.css';
import { InEnglish } from '@/ui/text/InEnglish';
import { type Bench, frame, longestTask, ms, pause } from './bench';

const PEOPLE = 300;
const ROOMS = 50;

const person = (id: number): ReceivedParticipant => ({
  id,
  meeting_id: 7,
  person_id: 1000 + id,
  name: `Person ${id} ${['Duarte', 'Boateng', 'Lindqvist'][id % 3]}`,
  role: id === 1 ? 'organizer' : 'participant',
  on_call_status: 'on_call',
  viewing_call: true,
  muted: 1,
});

/**
 * The plan is made once, at mounting, from whoever the store holds by then, so the people must be
 * dispatched before this is drawn.
 */
function Planning() {
  const people = useStore(ParticipantStore, getPeople);
  const [plan, setPlan] = useState<Plan>(() => fillRooms(addRooms([], ROOMS), [...people.keys()]));
  return <RoomGrid rooms={plan} people={people} isEditing onChange={setPlan} />;
}

/**
 * React tracks an input's value through a property on the element itself. The prototype's setter
 * goes past it, so the input event brings a difference; after a plain field.value = text React
 * would see no change and call no handler.
 */
const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set;

const tell = (type: string, on: Element | null | undefined) =>
  on?.dispatchEvent(
    new DragEvent(type, { bubbles: true, cancelable: true, dataTransfer: new DataTransfer() }),
  );

/**
 * The longest task of all these steps. Each is done several times and counts with its best: other programs only ever
 * make it slower.
 */
async function longestOf<T>(rounds: number, steps: readonly T[], work: (step: T) => Promise<void>) {
  const best = steps.map(() => Number.POSITIVE_INFINITY);
  // A round runs all steps in order before the next begins, since a step may build on the one
  // before, as in a drag.
  for (let round = 0; round < rounds; round++)
    for (const [place, step] of steps.entries())
      best[place] = Math.min(best[place]!, await longestTask(() => work(step)));
  // Two steps that take 12 and 7 ms in one round and 9 and 15 ms in the next have [9, 7] as their
  // best, which gives 9.
  return Math.max(...best);
}

export default {
  [`${PEOPLE} people in ${ROOMS} rooms`]: async () => {
    applyDefaultFeatureFlags();
    dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
    dispatch({
      type: 'RECEIVE_CONFERENCE_CALL',
      conferenceCall: { id: 7, conference_mode: 'CONVERSATION_MODE', participant: { participant_id: 1 } },
    });
    const participants = Array.from({ length: PEOPLE }, (_, place) => person(place + 1));
    dispatch({ type: 'RECEIVE_PARTICIPANTS', participants });
    const place = document.body.appendChild(document.createElement('div'));
    place.className = 'breakouts';
    place.style.cssText = 'width: 1000px; height: 800px; display: grid';
    const root = createRoot(place);
    const draw = (isOpen: boolean) =>
      root.render(
        <MemoryRouter>
          <InEnglish>{isOpen && <Planning />}</InEnglish>
        </MemoryRouter>,
      );
    const drawn = await longestOf(5, ['once'], async () => {
      // it opens in a page that runs
      draw(false);
      // Closing first makes draw(true) mount Planning anew in every round, with a fresh plan.
      await pause(100);
      draw(true);
      while (place.querySelectorAll('[data-person]').length < PEOPLE) await frame();
      await pause(100);
    });

    // somebody is taken over every room, and dropped in the last one
    const dragged = await longestOf(8, [...Array(ROOMS + 1).keys()], async (step) => {
      // Steps 0 to 49 are for the rooms; step 50 finds none, which makes it the drop. Step 0 also
      // picks up somebody from outside room 49, so that the drop has somebody to move.
      const room = place.querySelector(`[data-room="${step}"]`);
      if (step === 0)
        tell('dragstart', place.querySelector(`:not([data-room="${ROOMS - 1}"]) > ul [data-person]`));
      if (room) tell('dragover', room);
      else tell('drop', place.querySelector(`[data-room="${ROOMS - 1}"]`));
      await pause(room ? 20 : 100);
    });
    const field = place.querySelector('input[type=search]') as HTMLInputElement;
    // Each word grows letter by letter and ends with '', which empties the field for the next: 8 +
    // 9 + 7 = 24 steps.
    const texts = ['boateng', 'person 2', 'nobody'].flatMap((word) =>
      [...word].map((_, end) => word.slice(0, end + 1)).concat(''),
    );
    const typed = await longestOf(10, texts, async (text) => {
      setValue?.call(field, text);
      field.dispatchEvent(new Event('input', { bubbles: true }));
      await pause(60);
    });
    // The last text was '', and everybody must be back before the menu is timed.
    while (place.querySelector('[data-person][hidden]')) await frame();
    const pressed = await longestOf(8, ['once'], async () => {
      (place.querySelector('.breakouts__press') as HTMLElement).click();
      while (!document.querySelector('[role=menuitem]')) await frame();
      await pause(100);
      document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
      // A menu still open would end the next round's wait for it at once.
      while (document.querySelector('[role=menuitem]')) await frame();
    });
    const busy = await longestOf(3, [...Array(20).keys()], async (turn) => {
      // 37 and 300 share no factor, so the 20 turns reach 20 different people: 1, 38, 75 and so
      // on.
      const id = ((turn * 37) % PEOPLE) + 1;
      dispatch({
        type: 'UPDATE_PARTICIPANTS',
        participants: [{ id, muted: turn % 2 ? 1 : 0, msg_type: 'partial' }],
      });
      await pause(50);
    });
    root.unmount();
    place.remove();
    return {
      'longest task while it opens': ms(drawn),
      'while somebody is dragged over all rooms': ms(dragged),
      'while people are looked for': ms(typed),
      'when the menu of rooms opens': ms(pressed),
      'with 20 updates a second': ms(busy),
    };
  },
} satisfies Bench;
