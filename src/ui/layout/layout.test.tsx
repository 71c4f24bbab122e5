// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, renderHook, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { maxWidth, minWidth, PANEL_COVERS } from './breakpoints';
import { ClickedOutside } from './ClickedOutside';
import { calcWidth } from './calcWidth';
import { keyboardNavigation } from './keyboard';
import { responsiveSidebarClasses } from './responsiveSidebarClasses';
import { setViewportFit } from './setViewportFit';
import { useElementSize } from './useElementSize';

// Checks the small layout helpers one at a time, from list keys and widths to clicks outside and
// the measured window. As jsdom lays nothing out, widths come from a stubbed innerWidth and the
// root's font size. A test that depends on the width stubs its own.
afterEach(cleanup);

// Down from the last entry gives 5, which wraps to 0, whereas PageDown from 3 is held at 4. An
// unknown key keeps the index, and so does an empty list.
it.each([
  ['ArrowDown', 4, 5, 0],
  ['ArrowUp', 0, 5, 4],
  ['PageDown', 3, 5, 4],
  ['PageUp', 3, 5, 0],
  ['End', 1, 5, 4],
  ['x', 1, 5, 1],
  ['ArrowDown', 2, 0, 2],
])('%s leads from entry %i of %i to %i', (key, index, count, expected) =>
  expect(keyboardNavigation({ key }, index, count)).toBe(expected),
);

it('knows how wide the window is', () => {
  const widths = [1199, 1200].map((innerWidth) => {
    vi.stubGlobal('innerWidth', innerWidth);
    // At 1199 only maxWidth('md') holds, at 1200 only the two that start there. "xs" has no start,
    // which becomes infinity and so is never reached.
    return [maxWidth('md'), minWidth('LG'), minWidth('xs'), minWidth(1200)];
  });
  expect(widths).toEqual([
    [true, false, false, false],
    [false, true, false, true],
  ]);
  // Of 1000, more than 900 used is too much, and less than 650 leaves room for another. 800 lies
  // between and changes nothing.
  expect([calcWidth(1000, 950), calcWidth(1000, 800), calcWidth(1000, 600)]).toEqual([
    'DECREMENT',
    undefined,
    'INCREMENT',
  ]);
});

it('has half the room where people read letters twice as large', () => {
  vi.stubGlobal('innerWidth', 1600);
  document.documentElement.style.fontSize = '32px';
  // 1600 × 16 / 32 leaves room for 800. The query is in em, 640 / 16, whatever the font size is.
  expect([minWidth(800), minWidth(801), PANEL_COVERS]).toEqual([true, false, '(max-width: 40em)']);
  // cleanup takes away only what was rendered, so the root's style has to go by hand.
  document.documentElement.removeAttribute('style');
});

it('names the columns of a page, and sets how it fits a phone', () => {
  expect(responsiveSidebarClasses({ className: 'chat', sidebarPriority: true })).toEqual({
    sidebarClasses: 'chat__sidebar sdk-full column column-12-hand column-4-lap',
    mainClasses: 'chat__main sdk-full column column-12-hand column-8-lap visible-lap',
  });
  document.head.innerHTML = '<meta name="viewport" content="width=device-width, viewport-fit=auto">';
  // The old entry goes together with its comma and space before the new one is added, so the entry
  // stands there once.
  setViewportFit('cover');
  expect(document.querySelector('meta')?.content).toBe('width=device-width,viewport-fit=cover');
});

it('tells of clicks outside, but not on what it ignores or what floats above the page', () => {
  const onClickedOutside = vi.fn();
  render(
    <>
      <ClickedOutside onClickedOutside={onClickedOutside} ignoreSelector=".menu">
        <div>inside</div>
      </ClickedOutside>
      <p className="menu">ignored</p>
      <p data-trigger="Select">floating</p>
      <p>outside</p>
    </>,
  );
  // The count runs on from click to click, so the last number is the total.
  const calls = ['inside', 'ignored', 'floating', 'outside'].map((text) => {
    fireEvent.click(screen.getByText(text));
    return onClickedOutside.mock.calls.length;
  });
  expect(calls).toEqual([0, 0, 0, 1]);
});

it('reports the size of the window once for many changes, with the last', () => {
  vi.useFakeTimers();
  const onResize = vi.fn();
  const { result } = renderHook(() => useElementSize(undefined, { onResize }));
  // Lets the first measurement out, so that the calls counted below come from the resizes alone.
  act(() => void vi.advanceTimersByTime(200));
  const drawn = result.current;
  onResize.mockClear();
  for (const innerWidth of [500, 600, 700]) {
    vi.stubGlobal('innerWidth', innerWidth);
    act(() => void window.dispatchEvent(new Event('resize')));
  }
  // The same object, not just an equal size: nothing is reported before the 200 ms are over.
  expect(result.current).toBe(drawn);
  act(() => void vi.advanceTimersByTime(200));
  expect([result.current.width, onResize.mock.calls.length]).toEqual([700, 1]);
  vi.useRealTimers();
});
