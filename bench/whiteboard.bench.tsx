/*
 * Measures the shared whiteboard: opening a full one, drawing on it alone or amid other people's
 * pointers and strokes, and taking a stroke away. What others do is emitted on the channel as
 * events, and what the own pen does goes through the actions. All cases share one root and one
 * board: the first fills it and leaves it open, and the others work on that, so it has to run
 * before them. A drawing case undoes its own stroke, but strokes heard from others stay.
 */
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { dispatch, type Emitter } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { WhiteboardActions, WhiteboardStore } from '@/meeting/whiteboard';
import { SharedWhiteboard } from '@/meeting/whiteboard/SharedWhiteboard';
import { WhiteboardChannel } from '@/meeting/whiteboard/WhiteboardChannel';
import { InEnglish } from '@/ui/text/InEnglish';
import { type Bench, frame, median, ms } from './bench';
import '@/ui/tokens.css';
import '@/ui/base.css';

const BOARD = 'shared_7';
const STROKES = 2_000;
const POINTS = 100;
const FOR_MS = 5_000;

/** A scribble as somebody's pen leaves it. */
function scribble(id: number, participant_id: number) {
  // Everything follows from the id, so the same id gives the same stroke on every run. Id 4 starts
  // at 1,588 % 1,200 = 388 across and 844 down.
  let [x, y, turn] = [(id * 397) % 1_200, (id * 211) % 900, id];
  // The pairs are laid out flat as x, y, x, y, so 100 points make 200 numbers. Each point lies 6
  // units from the last, apart from the rounding to tenths.
  const points = Array.from({ length: POINTS }, () => {
    turn += Math.sin(id + turn) / 2;
    x += Math.cos(turn) * 6;
    y += Math.sin(turn) * 6;
    return [Math.round(x * 10) / 10, Math.round(y * 10) / 10];
  }).flat();
  return {
    ...{ whiteboard_id: BOARD, id: `s${id}`, place: id, participant_id, shape: 'line', x: 0, y: 0 },
    ...{ stroke: '#14865a', stroke_type: 'source-over', stroke_width: 5, points },
  };
}

/**
 * Emits on the channel directly, so its listeners get the event without any connection.
 */
const hear = (event: string, data: object) =>
  (WhiteboardChannel as unknown as Emitter<Record<string, [object]>>).emit(event, { data });

const place = document.createElement('main');
const root = createRoot(place);

/** As it comes over the line, until it is on the screen. */
async function openFullBoard(): Promise<number> {
  applyDefaultFeatureFlags();
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  dispatch({
    type: 'RECEIVE_CONFERENCE_CALL',
    conferenceCall: { id: 7, conference_mode: 'CONVERSATION_MODE', participant: { participant_id: 1 } },
  });
  // The board is opened several times in a row, so the former subscription is ended before a new
  // one begins.
  WhiteboardActions.unsubscribe();
  WhiteboardActions.subscribe('nobody');
  const shapes = Array.from({ length: STROKES }, (_, id) => scribble(id + 1, 2));
  // Written out before the clock starts and parsed after it, because reading the message is part
  // of opening a board.
  const sent = JSON.stringify({ whiteboard_id: BOARD, shapes });
  // A container of type `size` takes no measure from its content and would collapse without a
  // width and height of its own.
  Object.assign(place.style, { display: 'grid', containerType: 'size', width: '1200px', height: '700px' });
  // Appending an element that is in the document already only moves it, so opening again makes no
  // second one.
  document.body.append(place);
  await frame();
  const start = performance.now();
  hear('board', JSON.parse(sent));
  flushSync(() =>
    root.render(
      <InEnglish>
        <SharedWhiteboard canContribute />
      </InEnglish>,
    ),
  );
  // A canvas is 300 pixels wide until somebody sets its size, so a greater width shows that the
  // board has done so. Untouched pixels are all zeros, and one other value in the top 300 rows is
  // enough to call it drawn.
  const isDrawn = () => {
    const sheet = place.querySelector('canvas');
    return (
      sheet &&
      sheet.width > 300 &&
      sheet.getContext('2d')!.getImageData(0, 0, sheet.width, 300).data.some(Boolean)
    );
  };
  while (!isDrawn()) await frame();
  return performance.now() - start;
}

/** Draws for some seconds, and looks at each frame. `others` is called for each of them. */
async function drawOn(others: (time: number) => void = () => undefined) {
  WhiteboardActions.selectPenTool();
  let touched = 0;
  const watch = new MutationObserver((changes) => {
    touched += changes.filter(({ target }) => !(target as Element).closest?.('.board__surface')).length;
  });
  const frames: number[] = [];
  const moves: number[] = [];
  WhiteboardActions.mouseDown(BOARD, 'own', 100, 100);
  await frame();
  await frame();
  // Watching begins two frames after the pen is put down, so what the start of a stroke changes
  // elsewhere isn't counted.
  watch.observe(document, { subtree: true, childList: true, attributes: true, characterData: true });
  const start = await frame();
  for (let last = start; last < start + FOR_MS; ) {
    others(last - start);
    const at = performance.now();
    // a pen tells of itself four times a frame
    for (let i = 0; i < 4; i += 1) {
      // The four positions lie 4 ms apart and fill a frame of about 16 ms. The path stays between
      // 300 and 1,100 across and 100 and 900 down.
      const turn = (last + i * 4) / 200;
      WhiteboardActions.mouseMove(BOARD, 'own', 700 + Math.cos(turn) * 400, 500 + Math.sin(turn * 1.3) * 400);
    }
    // The mean of the four movements, as a single one may be too short for the clock.
    moves.push((performance.now() - at) / 4);
    const now = await frame();
    frames.push(now - last);
    last = now;
  }
  watch.disconnect();
  const ended = performance.now();
  WhiteboardActions.mouseUp(BOARD, 'own');
  const end = performance.now() - ended;
  // Takes the stroke back, so that the next case doesn't find it on the board.
  WhiteboardActions.undo(BOARD);
  // Two frames at 60 a second take 33.3 ms, so only a longer gap than that counts.
  const slow = frames.filter((time) => time > 34).length;
  return {
    'a movement inked in': ms(median(moves)),
    'at most': ms(Math.max(...moves)),
    'a frame': ms(median(frames)),
    'frames lost': `${slow} of ${frames.length}`,
    'put down in': ms(end),
    'changes outside the board': touched,
  };
}

export default {
  [`a board of ${STROKES} strokes of ${POINTS} points`]: async () => {
    const times: number[] = [];
    for (let i = 0; i < 3; i += 1) {
      // Takes the former board down at once, so that each opening mounts a new one.
      flushSync(() => root.render(null));
      times.push(await openFullBoard());
    }
    return { 'opened in': ms(median(times)) };
  },
  'drawing on it': () => drawOn(),
  'while 10 people point, 30 times a second each': () => {
    for (let id = 2; id < 12; id += 1)
      hear('laser_pointer_enter', { whiteboard_id: BOARD, participant_id: id, colour: '#e5342a', width: 20 });
    let told = 0;
    return drawOn((time) => {
      // Ten people at 30 a second make 300: after 100 ms, 30 movements are due. After a slow frame
      // the missing ones follow together. Each person keeps to a height of their own, so id 5
      // stays at 340.
      for (; told < (time / 1_000) * 300; told += 1)
        hear('laser_pointer_move', {
          ...{ whiteboard_id: BOARD, participant_id: 2 + (told % 10) },
          ...{ x: 100 + ((told * 7) % 1_200), y: 100 + (told % 10) * 80 },
        });
    });
  },
  'while 20 people draw, a stroke a second each': () => {
    let drawn = 0;
    return drawOn((time) => {
      // The ids go on from 2,010, above those of the full board, so each stroke is a new one and
      // replaces none.
      for (; drawn < (time / 1_000) * 20; drawn += 1)
        hear('update_shape', scribble(STROKES + 10 + drawn, 2 + (drawn % 20)));
    });
  },
  'taking back one stroke below all others': async () => {
    // Needs the board that the first case has filled, since there is no stroke to take on an empty
    // one.
    const first = WhiteboardStore.getShapes(BOARD)[0]!;
    const start = performance.now();
    hear('destroy_shape', { whiteboard_id: BOARD, id: first.id });
    return { 'gone in': ms(performance.now() - start) };
  },
} satisfies Bench;
