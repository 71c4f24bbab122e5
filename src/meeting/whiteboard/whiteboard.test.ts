/*
 * Runs the real whiteboard actions and stores with a fake channel: what would go to the service is
 * collected in `told`, and what the service would say is emitted by `hear`. The viewer is
 * participant 1 and participant 2 stands for the others. The tests cover drawing, undoing, merging
 * with the board of the service, annotation, layer sizes and laser pointers. The stores outlive a
 * single test, so the setup has to put them back first.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { dispatch, type Emitter } from '@/core/dispatcher';
import { openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { WhiteboardActions, WhiteboardStore } from '.';
import { LaserPointers } from './LaserPointers';
import { WhiteboardChannel } from './WhiteboardChannel';
import { WhiteboardToolStore } from './WhiteboardToolStore';

const BOARD = 'shared_7';
/** What the service was told: ["add_shape", {…}]. */
let told: [string, Record<string, unknown>][];

// The channel is replaced before subscribe is called, so that no test reaches a real connection.
beforeEach(() => {
  openMeeting();
  receive(person(1), person(2));
  // Puts down whatever tool the test before left in hand.
  dispatch({ type: 'WHITEBOARD_MAKE_INACTIVE' });
  told = [];
  vi.spyOn(WhiteboardChannel, 'subscribe').mockReturnValue();
  vi.spyOn(WhiteboardChannel, 'perform').mockImplementation((action, data = {}) => {
    told.push([action, data as Record<string, unknown>]);
  });
  WhiteboardActions.subscribe('key');
  // Vitest runs a function returned from beforeEach as the clean-up after the test.
  return () => WhiteboardActions.unsubscribe();
});

/**
 * Speaks as the service, wrapping the data as the channel's listeners expect it. The cast opens up
 * emit to any event name.
 */
const hear = (event: string, data: object) =>
  (WhiteboardChannel as unknown as Emitter<Record<string, [object]>>).emit(event, { data });
/**
 * A line in the form in which the service sends it, drawn by participant 2 unless `more` says
 * otherwise; `more` is spread last so that it wins.
 */
const line = (id: string, place: number, more: object = {}) => ({
  ...{ id, place, whiteboard_id: BOARD, shape: 'line', x: 0, y: 0, points: [1, 1, 2, 2], participant_id: 2 },
  ...{ stroke: '#14865a', stroke_type: 'source-over', stroke_width: 6, ...more },
});
const ids = () => WhiteboardStore.getShapes(BOARD).map(({ id }) => id);
/**
 * One whole stroke with whatever tool is in hand, from pressing to letting go.
 */
const stroke = (id: string) => {
  WhiteboardActions.mouseDown(BOARD, id, 10, 20);
  WhiteboardActions.mouseMove(BOARD, id, 30, 40);
  WhiteboardActions.mouseUp(BOARD, id);
};

test('a stroke is painted piece by piece, then stands on the board and is sent once', () => {
  const changes = vi.fn();
  const pieces = vi.fn();
  const ends = [WhiteboardStore.listen('CHANGE', changes), WhiteboardStore.listen('WHITEBOARD_DRAW', pieces)];
  WhiteboardActions.selectPenTool();
  WhiteboardActions.mouseDown(BOARD, 'a', 10, 20);
  WhiteboardActions.mouseMove(BOARD, 'a', 30, 40);
  // Pressing and moving give one piece each, hence 2, and no CHANGE as long as the stroke is in
  // hand.
  expect([changes.mock.calls.length, pieces.mock.calls.length, WhiteboardStore.isDrawing()]).toEqual([
    0,
    2,
    true,
  ]);
  WhiteboardActions.mouseUp(BOARD, 'a');
  // A second release of the same stroke must not send it again.
  WhiteboardActions.mouseUp(BOARD, 'a');
  // The points are a flat list of x and y on the board itself, which is why the line has its own x
  // and y at 0.
  expect(told).toEqual([
    [
      'add_shape',
      {
        ...{ x: 0, y: 0, shape_id: 'a', shape: 'line', colour: '#000000', whiteboard_id: BOARD },
        ...{ stroke_type: 'source-over', participant_id: 1, points: [10, 20, 30, 40], width: 5 },
      },
    ],
  ]);
  // The eraser draws a line too; 'destination-out' makes it take paint away on a canvas instead of
  // adding it.
  WhiteboardActions.selectEraserTool();
  stroke('b');
  expect(told[1]?.[1]).toMatchObject({ shape: 'line', stroke_type: 'destination-out', width: 10 });
  for (const end of ends) end();
});

// The drag goes from (100, 100) to (40, 160), so by -60 and +60. An arrow keeps its start and
// holds the signed offset in its points. A circle is placed by its centre, (70, 130), and a
// rectangle by its top left corner, (40, 100). Width and height are 60 in each case, never
// negative.
test.each([
  ['ARROW', { x: 100, y: 100, width: 60, height: 60, points: [0, 0, -60, 60] }],
  ['CIRCLE', { x: 70, y: 130, width: 60, height: 60 }],
  ['RECT_FILLED', { x: 40, y: 100, width: 60, height: 60 }],
] as const)('a shape is dragged out in any direction: %s', (tool, expected) => {
  WhiteboardActions.selectVectorShapeTool(tool);
  WhiteboardActions.startAddVectorShape(BOARD, 'v', 100, 100);
  WhiteboardActions.updateVector(BOARD, 'v', 40, 160);
  WhiteboardActions.finishDrawingVector(BOARD, 'v');
  expect(told).toEqual([['add_shape', expect.objectContaining({ ...expected, vector_type: tool })]]);
});

describe('undoing', () => {
  // Adding and updating make two steps. The first undo restores the whole box, since the update
  // had changed x and width along with the text; the second removes it. The third finds nothing
  // left and sends nothing, so two messages are expected.
  test('takes back one step after the other, and tells each once', () => {
    const box = { x: 5, y: 6, width: 90, height: 45 };
    WhiteboardActions.addTextBox(BOARD, 't', { text: 'one', ...box });
    WhiteboardActions.updateTextBox(BOARD, 't', { text: 'two', x: 0, width: 30 });
    told = [];
    WhiteboardActions.undo(BOARD);
    expect(WhiteboardStore.getShape(BOARD, 't')).toMatchObject({ text: 'one', x: 5, width: 90 });
    WhiteboardActions.undo(BOARD);
    WhiteboardActions.undo(BOARD);
    expect(told).toEqual([
      ['update_shape', { whiteboard_id: BOARD, shape_id: 't', text: 'one', ...box }],
      ['destroy_shape', { whiteboard_id: BOARD, shape_id: 't' }],
    ]);
    expect(ids()).toEqual([]);
  });

  // A line of somebody else gives the viewer no step to undo. The empty board and the
  // destroy_shape between them remove both lines, and the step for 'mine' must go with its line,
  // or undo would reach for a shape that no longer exists.
  test('leaves what others drew, and what somebody cleared', () => {
    hear('update_shape', line('theirs', 1));
    expect(WhiteboardStore.canUndo(BOARD)).toBe(false);
    stroke('mine');
    hear('board', { whiteboard_id: BOARD, shapes: [] });
    hear('destroy_shape', { whiteboard_id: BOARD, id: 'mine' });
    expect([ids(), WhiteboardStore.canUndo(BOARD)]).toEqual([[], false]);
  });
});

describe('everybody sees the same', () => {
  // A shape without a place stands after those that have one, so 'mine' follows 'b' though it was
  // drawn first. Once placed at 6 it stays ahead of 'c' at 7, and a later update of 'b' keeps its
  // place at 5.
  test('in the order in which the service heard of it', () => {
    stroke('mine');
    hear('update_shape', line('b', 5));
    expect(ids()).toEqual(['b', 'mine']);
    hear('placed_shape', { whiteboard_id: BOARD, id: 'mine', place: 6 });
    hear('update_shape', line('c', 7));
    hear('update_shape', line('b', 5, { x: 40 }));
    expect(ids()).toEqual(['b', 'mine', 'c']);
  });

  test('also who was offline: what went is gone, and what was drawn there arrives', () => {
    hear('update_shape', line('gone', 1));
    hear('update_shape', line('stays', 2));
    stroke('offline');
    told = [];
    // After a reconnection the client fetches the boards that the service names and also those it
    // knows itself, here BOARD.
    hear('boards', { ids: ['docshare_4_0'] });
    expect(told.map(([action, data]) => [action, data.whiteboard_id])).toEqual([
      ['fetch_shapes', 'docshare_4_0'],
      ['fetch_shapes', BOARD],
    ]);
    // 'gone' had a place but is missing from the answer, so it was removed meanwhile. 'offline'
    // never got a place, so it is kept at the end and sent once more.
    hear('board', { whiteboard_id: BOARD, shapes: [line('stays', 2), line('new', 3)] });
    expect(ids()).toEqual(['stays', 'new', 'offline']);
    expect(told.at(-1)).toEqual(['add_shape', expect.objectContaining({ shape_id: 'offline' })]);
  });

  // The three cases: drawn by participant 2; the viewer's own, but an eraser stroke; the viewer's
  // own with the id as a string, which has to be turned into a number to match.
  test('and moves only what is theirs', () => {
    hear('update_shape', line('theirs', 1));
    hear('update_shape', line('erased', 2, { participant_id: 1, stroke_type: 'destination-out' }));
    hear('update_shape', line('mine', 3, { participant_id: '1' }));
    expect(WhiteboardStore.getShapes(BOARD).map(WhiteboardStore.isDraggable)).toEqual([false, false, true]);
  });
});

// The layer is the largest that fits into 2000 by 1000 in the same proportions, rounded down. 1920
// × 1080 is bound by its height: 1920 / 1080 × 1000 is 1777.7, so 1777. 3000 × 1000 is bound by
// its width: 2000 / 3 gives 666.
test.each([
  [1920, 1080, 1777, 1000],
  [640, 480, 1333, 1000],
  [3000, 1000, 2000, 666],
])('a layer over %i × %i pixels has %i × %i', (width, height, ...expected) => {
  // Zero by zero does not count as a size.
  WhiteboardActions.setDimensions('docshare_4_0', 0, 0);
  expect(WhiteboardStore.hasResized('docshare_4_0')).toBe(false);
  WhiteboardActions.setDimensions('docshare_4_0', width, height);
  const size = WhiteboardStore.getSize('docshare_4_0');
  expect([size.width, size.height]).toEqual(expected);
});

// Starting to annotate takes the pen. Naming the same medium again must not interrupt that, while
// a change to the camera ends the annotation and puts the tool down.
test('another medium puts the pen down, the same one does not', () => {
  WhiteboardActions.setAnnotationMedium('screenshare');
  WhiteboardActions.startAnnotation();
  WhiteboardActions.setAnnotationMedium('screenshare');
  expect([WhiteboardStore.isAnnotationActive(), WhiteboardToolStore.getActiveTool()]).toEqual([true, 'PEN']);
  WhiteboardActions.setAnnotationMedium('camera');
  expect([WhiteboardStore.isAnnotationActive(), WhiteboardToolStore.isInactive()]).toEqual([false, true]);
});

test('a camera is drawn on for as long as everybody looks at it', () => {
  const spotlight = (id: number | null) =>
    dispatch({ type: 'RECEIVE_CONFERENCE_CALL', conferenceCall: { id: 7, spotlighted_participant_id: id } });
  spotlight(2);
  WhiteboardActions.setAnnotationMedium('camera');
  WhiteboardActions.startAnnotation();
  // Moving the spotlight to another person keeps the annotation going; taking it away ends it.
  spotlight(1);
  expect(WhiteboardStore.isAnnotationActive()).toBe(true);
  spotlight(null);
  expect([WhiteboardStore.isAnnotationActive(), WhiteboardToolStore.isInactive()]).toEqual([false, true]);
});

test('the next screen that somebody shares has nothing of what was drawn on the last one', () => {
  const board = 'video-desktop-1-7';
  // The board is still empty at the first start, so nothing is sent. At the second it holds a
  // line, so the service is told to clear it and the local copy is emptied as well.
  dispatch({ type: 'START_SCREEN_SHARING' });
  expect(told).toEqual([]);
  hear('update_shape', line('a', 1, { whiteboard_id: board }));
  dispatch({ type: 'START_SCREEN_SHARING' });
  expect([told, WhiteboardStore.hasShapes(board)]).toEqual([[['clear_shapes', { id: board }]], false]);
});

// The clock is passed in, so the test moves time by hand. Reading the sessions is also what shows
// the ageing, as no timer runs here.
test('a laser pointer has a short tail; a held line stays, then falls apart', () => {
  let now = 0;
  const lasers = new LaserPointers(() => now);
  const see = () =>
    lasers.getAllSessions(BOARD).map(({ style, points, decayStep }) => [style, points.length, decayStep]);
  const look = { colour: '#f00', width: 20 };
  // Without a session begun first, a move is refused.
  expect(lasers.move(BOARD, 2, { x: 1, y: 1 })).toBe(false);
  lasers.begin(BOARD, 2, 'tail', look);
  // Ten moves, 30 apart; the loop leaves the clock at 300, when the last three points are left.
  // However long the pointer then rests, one point remains.
  for (now = 0; now < 300; now += 30) lasers.move(BOARD, 2, { x: now, y: 1 });
  expect(see()).toEqual([['tail', 3, 0]]);
  now += 1_000;
  expect(see()).toEqual([['tail', 1, 0]]);
  // Beginning again replaces the tail of the same participant. The held line keeps its three
  // points for as long as it has not ended.
  lasers.begin(BOARD, 2, 'stroke', look);
  for (const x of [1, 2, 3]) lasers.move(BOARD, 2, { x, y: 1 });
  now += 400;
  expect(see()).toEqual([['stroke', 3, 0]]);
  lasers.end(BOARD, 2);
  // Counted from the end: untouched at 499, at decay step 2 with its points still there at 799,
  // and gone at 1599.
  now += 499;
  expect(see()).toEqual([['stroke', 3, 0]]);
  now += 300;
  expect(see()).toEqual([['stroke', 3, 2]]);
  now += 800;
  expect(see()).toEqual([]);
});

// The first event finds no tool in hand, the second finds the eraser and leaves it there.
test('whoever sees a board opened by somebody else draws at once, and keeps a tool they have chosen', () => {
  WhiteboardChannel.emit('pin_whiteboard', {} as never);
  stroke('a');
  expect(WhiteboardStore.getShape(BOARD, 'a')).toMatchObject({ shape: 'line' });
  WhiteboardActions.selectEraserTool();
  WhiteboardChannel.emit('pin_whiteboard', {} as never);
  expect(WhiteboardToolStore.isEraserActive()).toBe(true);
});
