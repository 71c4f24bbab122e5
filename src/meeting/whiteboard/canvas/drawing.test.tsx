// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, renderHook, screen } from '@testing-library/react';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { WhiteboardActions, WhiteboardStore } from '..';
import type { WhiteboardTool } from '../boards';
import { WhiteboardChannel } from '../WhiteboardChannel';
import { BoardKeys } from './BoardKeys';
import { BoardScene } from './BoardScene';
import { BoardTextEditor } from './BoardTextEditor';
import { useDrawing } from './useDrawing';

const BOARD = 'shared_7';
// Each test begins with an open meeting and one more person in it. Messages to the channel end in
// the spy, which also lets the tests read what would have been sent.
beforeEach(() => {
  openMeeting();
  receive(person(1));
  vi.spyOn(WhiteboardChannel, 'perform').mockReturnValue();
  // Vitest calls a function that beforeEach returns once the test is over, so what was rendered is
  // unmounted before the next one.
  return cleanup;
});

test('a stroke goes on when the board gets another size meanwhile', () => {
  // The hook captures the pointer on each press it takes up, so the element needs this method even
  // where the DOM of the tests has none.
  const element = Object.assign(document.createElement('div'), { setPointerCapture: vi.fn() });
  const at = (scale: number) => ({
    ...{ board: BOARD, tool: 'PEN' as const },
    // At a scale of 0.5 the same place on the screen lies twice as far into the board: 20 becomes
    // 40.
    toBoard: ({ clientX, clientY }: MouseEvent) => ({ x: clientX / scale, y: clientY / scale }),
  });
  WhiteboardActions.selectPenTool();
  const { rerender } = renderHook((options) => useDrawing(element, options), { initialProps: at(1) });
  // The hook compares pointerId with that of the press, and a plain MouseEvent has none. Without
  // coalesced events it takes the event itself as the only step.
  const pointer = (type: string, clientX: number) =>
    element.dispatchEvent(Object.assign(new MouseEvent(type, { clientX }), { pointerId: 1 }));
  pointer('pointerdown', 10);
  pointer('pointermove', 20);
  // Only toBoard differs here, and the hook reads it through a ref. Were it a dependency of the
  // effect, the cleanup would end the stroke and the next move would draw nothing.
  rerender(at(0.5));
  pointer('pointermove', 20);
  pointer('pointerup', 20);
  // The third point is the second move, 20 / 0.5. Lifting the pointer adds no point of its own.
  expect(WhiteboardStore.getShapes(BOARD)).toMatchObject([{ points: [10, 0, 20, 0, 40, 0] }]);
});

describe('by keyboard', () => {
  const board = (tool?: WhiteboardTool) => (
    <BoardKeys
      {...{ id: BOARD, tool, scene: undefined }}
      width={1_400}
      height={1_050}
      scale={0.5}
      isMirrored={false}
    />
  );
  // Arrows are pressed with Shift, and the expected numbers below fit steps of 100 board pixels.
  const press = (...keys: string[]) => {
    for (const key of keys)
      fireEvent.keyDown(screen.getByRole('application'), { key, shiftKey: key.startsWith('Arrow') });
  };

  test('people draw as with a mouse, and give up what they began', () => {
    WhiteboardActions.selectVectorShapeTool('RECT');
    render(board('RECT'), { wrapper: InEnglish });
    // Escape gives up the first rectangle, and the two presses of Enter after it begin and end one
    // without a size, so neither leaves a shape.
    press('Enter', 'ArrowRight', 'ArrowRight', 'ArrowDown', 'Escape', 'Enter', 'Enter');
    expect(WhiteboardStore.getShapes(BOARD)).toEqual([]);
    // From the middle (700, 525), two steps right and one down lead to (900, 625), where Escape
    // leaves the cross. This rectangle goes from there back to (800, 525), so its corner is where
    // it ends, not where it began.
    press('Enter', 'ArrowLeft', 'ArrowUp', 'Enter');
    expect(WhiteboardChannel.perform).toHaveBeenCalledExactlyOnceWith(
      'add_shape',
      expect.objectContaining({ vector_type: 'RECT', x: 800, y: 525, width: 100, height: 100 }),
    );
  });

  test('a press that lasts is one press, and who goes on elsewhere points no longer', () => {
    WhiteboardActions.selectVectorShapeTool('RECT');
    const { rerender } = render(board('RECT'), { wrapper: InEnglish });
    press('Enter');
    // Taken as a second press, the repeated key would end the rectangle before it has a size, and
    // the last Enter would begin another instead of finishing this one.
    fireEvent.keyDown(screen.getByRole('application'), { key: 'Enter', repeat: true });
    press('ArrowRight', 'ArrowDown', 'Enter');
    expect(WhiteboardStore.getShapes(BOARD)).toHaveLength(1);

    rerender(board('LASER_POINTER'));
    press('ArrowRight');
    // The relatedTarget is where the focus goes, here a button outside the board. Others would go
    // on seeing the pointer if this sent no leave.
    fireEvent.blur(screen.getByRole('application'), { relatedTarget: document.createElement('button') });
    expect(vi.mocked(WhiteboardChannel.perform).mock.lastCall?.[0]).toBe('laser_pointer_leave');
  });

  test('after a text they go on where they were', () => {
    render(
      <>
        {board('TEXT')}
        <BoardTextEditor id={BOARD} scale={1} boardWidth={1_400} />
      </>,
      { wrapper: InEnglish },
    );
    const place = screen.getByRole('application');
    place.focus();
    press('Enter');
    const field = screen.getByRole('textbox');
    // Opening the editor has to move the focus into it, or the keys that follow would still go to
    // the board.
    expect(document.activeElement).toBe(field);
    fireEvent.change(field, { target: { value: 'New' } });
    fireEvent.keyDown(field, { key: 'Enter', ctrlKey: true });
    expect(document.activeElement).toBe(place);
    expect(WhiteboardStore.getShapes(BOARD)).toMatchObject([{ text: 'New' }]);
  });

  test('a thing that comes back to where it was is still seen', () => {
    const fill = vi.fn();
    // Stands in for a canvas context: whatever isn't held, is a function that returns an empty
    // data list, so painting runs without a real canvas. Values that the painter assigns are kept
    // on the held object.
    const context = new Proxy(
      { fill },
      { get: (held, key) => Reflect.get(held, key) ?? (() => ({ data: [] })) },
    );
    vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(context as never);
    const onMove = vi.fn();
    const size = { width: 100, height: 100, scale: 1 };
    const scene = new BoardScene(document.createElement('div'), size, { onMove, onRewrite: vi.fn() });
    const look = { colour: '#000000', stroke_size: 2, strokeType: 'source-over', participant_id: 1 } as const;
    const box = { x: 10, y: 10, width: 20, height: 20, points: [0, 0, 20, 20] };
    scene.show([{ id: 'a', shape: 'vector', type: 'RECT_FILLED', ...look, ...box }]);
    // Carried to the very place where it lies, so there is no move to report, yet the shape has to
    // be painted again when it is put down.
    scene.carry('a', { x: 10, y: 10 });
    // Forgets the fills of showing and carrying, so that only one made by putDown can satisfy the
    // test.
    fill.mockClear();
    scene.putDown('a');
    expect(fill).toHaveBeenCalled();
    expect(onMove).not.toHaveBeenCalled();
    scene.end();
  });

  test('they choose what is theirs, remove it, and get it back', () => {
    // The text serves as the id too, which is why the message at the end names the shape 'One'.
    for (const [text, x] of [
      ['One', 0],
      ['Two', 900],
    ] as const)
      WhiteboardActions.addTextBox(BOARD, text, { text, x, y: 0, width: 100, height: 50 });
    render(board(), { wrapper: InEnglish });
    const said = () => screen.getByRole('status').textContent;
    // The box added last is chosen first, and its middle is what is told: (900 + 50) / 1400 is
    // 68%, and 25 / 1050 is 2%.
    expect(said()).toBe('Two, 68% from the left, 2% from the top');
    press('Enter');
    expect(said()).toMatch(/^One/);
    press('Delete');
    expect(said()).toMatch(/^Removed. Two/);
    act(() => WhiteboardActions.undo(BOARD));
    // What comes back is put at the end of the list, so 'One' now follows 'Two'.
    expect(WhiteboardStore.getShapes(BOARD)).toMatchObject([{ text: 'Two' }, { text: 'One' }]);
    expect(WhiteboardChannel.perform).toHaveBeenLastCalledWith(
      'destroy_shape',
      expect.objectContaining({ shape_id: 'One' }),
    );
  });
});

test('a text is written where it will stand, also on the own camera, which is seen in a mirror', () => {
  const editor = (isMirrored: boolean) => (
    <BoardTextEditor id={BOARD} scale={0.5} boardWidth={1_400} isMirrored={isMirrored} />
  );
  const { rerender } = render(editor(false), { wrapper: InEnglish });
  act(() => WhiteboardActions.editText(BOARD, 't', { x: 100, y: 6 }));
  // This is the live style of the field, so the same object shows the new sides after the
  // rerender. The side no longer used has to be emptied, or both would hold the field.
  const { style } = screen.getByRole('textbox');
  expect([style.left, style.right]).toEqual(['50px', '']);
  rerender(editor(true));
  expect([style.left, style.right]).toEqual(['', '50px']);
});

describe('a text that somebody writes stays', () => {
  // Leaves the editor open with the text typed but not confirmed; each test then ends the writing
  // in its own way.
  const write = (text: string) => {
    const { unmount } = render(<BoardTextEditor id={BOARD} scale={1} boardWidth={1_400} />, {
      wrapper: InEnglish,
    });
    act(() => WhiteboardActions.editText(BOARD, 't', { x: 5, y: 6 }));
    const field = screen.getByRole('textbox');
    fireEvent.change(field, { target: { value: text } });
    return { field, unmount };
  };

  test('when another one clears the board', () => {
    WhiteboardActions.addTextBox(BOARD, 't', { text: 'Old', x: 5, y: 6, width: 90, height: 45 });
    const { field } = write('New');
    // The old text goes while its editor is open, so leaving the field has to add the shape anew,
    // at the place where the editor stood.
    act(() => WhiteboardActions.clear(BOARD));
    act(() => field.blur());
    expect(screen.queryByRole('textbox')).toBeNull();
    expect(WhiteboardStore.getShapes(BOARD)).toMatchObject([{ text: 'New', x: 5, y: 6 }]);
  });

  test('when another one turns the page', () => {
    write('New').unmount();
    expect(WhiteboardStore.getShapes(BOARD)).toMatchObject([{ text: 'New', x: 5, y: 6 }]);
  });
});
