/*
 * Measures how the meeting stage bears load: a part that loads late beside busy tiles, voices over
 * moving pictures, a crowded room, and switches between gallery and stage. Cases fill the app's
 * shared stores by dispatching actions, mount the stage in the document, let it settle, drive it
 * and take it away. An observer collects the tiles that changed, and cases that report them empty
 * that set after the settling pause, so that mounting isn't counted. The stores outlive a room,
 * which is why opening one starts with a reset.
 */
import { type ComponentType, lazy, type ReactNode, Suspense } from 'react';
import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';
import { type Action, dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags, FeatureActions } from '@/core/features';
import { StageLayout } from '@/meeting/stage';
import { InCallViewActions, ParticipantSection, type ReceivedParticipant } from '@/meeting/state';
import { late } from '@/ui/loading/late';
import { InEnglish } from '@/ui/text/InEnglish';
import { type Bench, longestTask, ms, pause } from './bench';
import '@/ui/tokens.css';
import '@/ui/base.css';
import '@/ui/frames/room.css';

const FOR_MS = 5_000;

const person = (id: number): ReceivedParticipant => ({
  id,
  meeting_id: 7,
  name: `Person Number ${id}`,
  role: id === 1 ? 'organizer' : 'participant',
  on_call_status: 'on_call',
  viewing_call: true,
  is_internet: true,
  muted: 0,
  hand_raised: null,
});

/** A camera that sends a moving picture. */
function film(id: number): MediaStream {
  const canvas = Object.assign(document.createElement('canvas'), { width: 320, height: 180 });
  const picture = canvas.getContext('2d')!;
  // Starting at the id keeps the pictures out of step, so that no two cameras show the bar in the
  // same place at the start.
  let turn = id;
  const draw = () => {
    turn += 1;
    // The hue stays within the circle: id 10 gives 370 % 360 = 10.
    picture.fillStyle = `hsl(${(id * 37) % 360} 40% 50%)`;
    picture.fillRect(0, 0, 320, 180);
    picture.fillStyle = 'white';
    // The bar moves 7 pixels with each drawing and begins again at the left: turn 46 gives 322 %
    // 320 = 2.
    picture.fillRect((turn * 7) % 320, 60, 40, 60);
  };
  draw();
  setInterval(draw, 1_000 / 15);
  return canvas.captureStream(15);
}

/** A room with this number of people in it, and whose tiles were touched since. */
function openRoom(count: number, cameras: number) {
  applyDefaultFeatureFlags();
  dispatch({ type: 'RECEIVE_FEATURES', features: [] });
  FeatureActions.enable('FEATURE_FLAG_VIDEO');
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  dispatch({
    type: 'RECEIVE_CONFERENCE_CALL',
    conferenceCall: { id: 7, conference_mode: 'CONVERSATION_MODE', participant: { participant_id: 1 } },
  });
  dispatch({
    type: 'RECEIVE_PARTICIPANTS',
    participants: Array.from({ length: count }, (_, place) => person(place + 1)),
  });
  // Number 1 is the current participant and sends nothing here. In a room of 26 with 25 cameras
  // the ids run from 2 to 26, so that everybody else has a picture.
  const payloads = Array.from({ length: cameras }, (_, place) => ({
    participantId: place + 2,
    track: { stream: film(place), videoType: 'camera', ssrc: place + 2 },
  }));
  dispatch({ type: 'RECEIVE_REMOTE_VIDEO_TRACK', payloads } as Action<'RECEIVE_REMOTE_VIDEO_TRACK'>);

  const place = document.body.appendChild(document.createElement('main'));
  place.className = 'room__stage';
  place.style.height = '100vh';
  const root = createRoot(place);
  const touched = new Set<Element>();
  const watch = new MutationObserver((changes) => {
    for (const { target } of changes) {
      // The target of a text change is a text node, which has no `closest`, so its parent is
      // asked. Changes outside a tile find none and don't count.
      const tile = (target instanceof Element ? target : target.parentElement)?.closest('.tile');
      if (tile) touched.add(tile);
    }
  });
  // a voice writes a style, and that alone
  watch.observe(place, { subtree: true, childList: true, characterData: true, attributeFilter: ['class'] });
  // The drawing is finished when this returns, so a caller can time it with a clock before and
  // after. Showing again with something beside it updates the same root, and the stage stays
  // mounted.
  const show = (isGalleryMode: boolean, beside?: ReactNode) =>
    flushSync(() =>
      root.render(
        <InEnglish>
          <StageLayout
            isModerator
            isConversationMode
            isTilesVisible
            isGalleryMode={isGalleryMode}
            useLeftSideBar
            currentParticipantId={1}
          />
          {beside}
        </InEnglish>,
      ),
    );
  show(true);
  return { root, place, touched, show };
}

const close = ({ root, place }: { root: Root; place: Element }) => {
  root.unmount();
  place.remove();
};

/** Does something this many times a second for a while, and says what it cost. */
async function keepUp(perSecond: number, act: (turn: number) => void) {
  let spent = 0;
  let turn = 0;
  const longest = await longestTask(async () => {
    const end = performance.now() + FOR_MS;
    // The plan moves on by a fixed step, whatever a turn took: at 20 a second that is 50 ms, about
    // 100 turns in all. A turn that comes late waits 0 ms and so catches up. As the planned time
    // ends the loop and not the clock, a slow machine does as many turns as a fast one.
    for (let next = performance.now(); next < end; next += 1_000 / perSecond) {
      await pause(Math.max(0, next - performance.now()));
      const start = performance.now();
      act(turn++);
      // Counts what `act` does before it returns. Work that it puts off shows in the longest hitch
      // instead.
      spent += performance.now() - start;
    }
  });
  return { 'each takes': ms(spent / turn), 'longest hitch': ms(longest) };
}

/** A panel with a few hundred lines, each of which takes a moment, whose code is a moment away. */
const lines = Array.from({ length: 300 }, (_, line) => line);
function Line({ line }: { line: number }) {
  // Keeps the thread busy for a tenth of a millisecond. The 300 lines together cost at least 30
  // ms, more than a frame at 60 a second, but in small pieces between which React can pause.
  for (const end = performance.now() + 0.1; performance.now() < end; );
  return <p>Line {line}</p>;
}
const load = async (): Promise<ComponentType> => {
  await pause(50);
  return () => (
    <section id="late">
      {lines.map((line) => (
        <Line key={line} line={line} />
      ))}
    </section>
  );
};
const LOOKED_FOR_MS = 5_000;

/** How long a part takes to appear while every tile changes with each message that comes. */
async function appears(beside: ReactNode): Promise<string> {
  const { port1, port2 } = new MessageChannel();
  // A message comes as a task of its own without the least delay that browsers put on nested
  // timers, so the updates follow each other closely while the browser still gets its turn.
  // Setting `onmessage` also starts the port.
  const nextMessage = () =>
    new Promise((resolve) => {
      port1.onmessage = resolve;
      port2.postMessage(0);
    });
  const room = openRoom(26, 25);
  await pause(1_500);
  const start = performance.now();
  room.show(true, beside);
  const isThere = () => document.getElementById('late') !== null;
  // Ends when the part is in the document or when the time is up, so a part that never gets its
  // turn can't hang the bench.
  for (let turn = 0; !isThere() && performance.now() - start < LOOKED_FOR_MS; turn++) {
    // Adding the place and the turn flips everybody each time: place 3 gets 1 in turn 0 and 0 in
    // turn 1. No tile is left without a change.
    const participants = Array.from({ length: 25 }, (_, place) => ({
      id: place + 2,
      msg_type: 'partial' as const,
      muted: (turn + place) % 2,
    }));
    dispatch({ type: 'UPDATE_PARTICIPANTS', participants } as Action<'UPDATE_PARTICIPANTS'>);
    await nextMessage();
  }
  // The loop can end for either reason, so the document is asked once more before a time is given.
  const took = isThere() ? ms(performance.now() - start) : `more than ${LOOKED_FOR_MS} ms`;
  port1.close();
  close(room);
  return took;
}

export default {
  // `lazy` is here for comparison: once it appears too, `late` has done its duty
  'a part that comes late, beside 25 tiles that change all the time': async () => {
    // Both are made inside the case, because a lazy component remembers what it has loaded. One
    // kept between runs would appear the second time without any wait.
    const Late = late(load);
    const Lazy = lazy(async () => ({ default: await load() }));
    return {
      'with late': await appears(<Late />),
      'with lazy': await appears(
        <Suspense>
          <Lazy />
        </Suspense>,
      ),
    };
  },

  '25 moving pictures, the voices of all ten times a second for 5 s': async () => {
    const room = openRoom(26, 25);
    await pause(1_500);
    room.touched.clear();
    const figures = await keepUp(10, (turn) => {
      // Levels go from 0 to 0.9 and differ from one turn to the next: id 3 in turn 9 gives 12 % 10
      // = 2, so 0.2.
      for (let id = 1; id <= 25; id++)
        dispatch({ type: 'AUDIO_LEVEL_CHANGED', participantId: id, audioLevel: ((turn + id) % 10) / 10 });
    });
    const tiles = room.touched.size;
    close(room);
    return { 'tiles drawn anew': tiles, ...figures };
  },

  '300 people, 20 changes and 5 speakers a second for 5 s': async () => {
    const room = openRoom(300, 0);
    await pause(500);
    room.touched.clear();
    let sorted = 0;
    const end = ParticipantSection.listen('CHANGE', () => sorted++);
    const figures = await keepUp(20, (turn) => {
      // Ids stay between 30 and 299. As 13 and 270 share no factor, 270 turns pass before anybody
      // comes again: turn 21 gives 273 % 270 = 3, so 33.
      const id = 30 + ((turn * 13) % 270);
      flushSync(() =>
        dispatch({
          type: 'UPDATE_PARTICIPANTS',
          participants: [{ id, msg_type: 'partial', muted: turn % 2 ? 1 : 0 }],
        }),
      );
      // Every fourth of 20 turns makes five speakers a second. They go round through the ids 2, 6,
      // 10, 14 and 18.
      if (turn % 4 === 0)
        flushSync(() =>
          dispatch({ type: 'RECEIVE_ACTIVE_SPEAKER', participantId: 2 + (turn % 20), timeStamp: Date.now() }),
        );
    });
    // Stops listening before the room is closed, so that taking it down can't add to the count.
    end();
    const tiles = room.touched.size;
    close(room);
    return { 'tiles touched': tiles, 'order looked at': sorted, ...figures };
  },

  'from the gallery of 25 to the stage and back, 20 times': async () => {
    const room = openRoom(26, 25);
    await pause(1_500);
    const videos = [...document.querySelectorAll('video')];
    let slowest = 0;
    for (let turn = 0; turn < 20; turn++) {
      const start = performance.now();
      // Turn 0 goes to the stage and turn 19 comes back to the gallery, so the videos are compared
      // in the view they started in.
      room.show(turn % 2 === 1);
      // Reading the height makes the browser lay out the page now, which brings that work into the
      // measured time.
      void room.place.offsetHeight;
      slowest = Math.max(slowest, performance.now() - start);
      await pause(50);
    }
    // Compares the elements themselves. A video that was made anew is another element, even with
    // the same stream, and counts as lost.
    const kept = [...document.querySelectorAll('video')].filter((video) => videos.includes(video)).length;
    close(room);
    InCallViewActions.reset();
    return { 'slowest switch': ms(slowest), 'videos that went on': `${kept} of ${videos.length}` };
  },
} satisfies Bench;
