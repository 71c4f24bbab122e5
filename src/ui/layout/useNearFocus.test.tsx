// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { createPortal } from 'react-dom';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { useNearFocus } from './useNearFocus';

// Takes away the button that has the focus and checks where useNearFocus leads. The order matters:
// a key marks the keyboard as in use, the blur starts the timer, and the new drawing must remove
// the button before the timers run.
beforeEach(() => {
  vi.useFakeTimers();
  Element.prototype.checkVisibility ??= () => true;
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

/**
 * The menu's button is drawn straight into the body, so its chain of parents shares nothing with
 * the row's. That makes the hook keep the row's chain as the place before.
 */
function Row({ isMenuOpen, isAsked }: { isMenuOpen: boolean; isAsked: boolean }) {
  useNearFocus();
  return (
    <main>
      <p>
        <button type="button">Message</button>
        {isAsked && <button type="button">Let in</button>}
        <button type="button">More</button>
        <button type="button">Mute</button>
      </p>
      {isMenuOpen && createPortal(<button type="button">Remove</button>, document.body)}
    </main>
  );
}

/** Goes to a button, and on to the next, by keys; then the second goes away. */
function lose(first: string, second: string, props: Parameters<typeof Row>[0]) {
  const { rerender } = render(<Row {...props} />);
  for (const name of [first, second]) act(() => screen.getByRole('button', { name }).focus());
  // Which key it is doesn't matter here; without one the hook leaves the focus alone.
  fireEvent.keyDown(document.activeElement ?? document.body, { key: 'Escape' });
  const lost = screen.getByRole('button', { name: second });
  // unlike a browser, the test's document is silent when what had the focus is removed
  act(() => lost.blur());
  rerender(<Row isMenuOpen={false} isAsked={false} />);
  act(() => vi.runAllTimers());
  return document.activeElement?.textContent;
}

/**
 * The key makes React replace the paragraph at each step, so "Next" really goes away instead of
 * being relabelled.
 */
function Questions({ step }: { step: number }) {
  useNearFocus();
  return (
    <div role="dialog" aria-labelledby="name">
      <button type="button">Close</button>
      <h2 id="name">Questions</h2>
      <p key={step}>
        <button type="button">{step === 1 ? 'Next' : 'Done'}</button>
      </p>
    </div>
  );
}

// With nothing focused, the timer of the blur finds the dialog as the nearest part still there.
// When "Close" takes the focus, that timer is cleared and another leads to the heading.
it.each([
  ['nothing', () => {}],
  ['what closes it', () => screen.getByRole('button', { name: 'Close' }).focus()],
])(
  'leads to the heading of a dialog that has its next step, though it gave the focus to %s',
  (_, takeBack) => {
    const { rerender } = render(<Questions step={1} />);
    const next = screen.getByRole('button', { name: 'Next' });
    act(() => next.focus());
    fireEvent.keyDown(next, { key: 'Enter' });
    act(() => next.blur());
    rerender(<Questions step={2} />);
    act(takeBack);
    act(() => vi.runAllTimers());
    expect(document.activeElement).toBe(screen.getByRole('heading'));
  },
);

it('leads back to what opened a menu, and else to what is next', () => {
  // "More" was focused before the menu and is still there, so it gets the focus itself.
  expect(lose('More', 'Remove', { isMenuOpen: true, isAsked: false })).toBe('More');
  // With two rows in the document, getByRole would find several buttons of one name and throw.
  cleanup();
  // "Let in" shares its paragraph with "Message", the first stop there.
  expect(lose('Message', 'Let in', { isMenuOpen: false, isAsked: true })).toBe('Message');
});

function Poll({ isOver }: { isOver: boolean }) {
  useNearFocus();
  return (
    <main>
      <section aria-labelledby="question">
        <h3 id="question">Lunch?</h3>
        <input type="checkbox" aria-label="Everyone sees the results" />
        {!isOver && <button type="button">End poll</button>}
      </section>
    </main>
  );
}

// The section remains and its first stop is the checkbox. As that is a choice, the focus goes to
// the heading named by `aria-labelledby`.
it('leads to no choice, which the next press would turn, but to the heading of its part', () => {
  const { rerender } = render(<Poll isOver={false} />);
  const end = screen.getByRole('button');
  act(() => end.focus());
  fireEvent.keyDown(end, { key: 'Enter' });
  act(() => end.blur());
  rerender(<Poll isOver />);
  act(() => vi.runAllTimers());
  expect(document.activeElement?.textContent).toBe('Lunch?');
});
