// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { Beside } from './Beside';

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

function Contacts() {
  const [name, open] = useState('');
  const panel = (
    <aside aria-label={name}>
      <button type="button" onClick={() => open('')}>
        Close {name}
      </button>
    </aside>
  );
  return (
    <Beside opened={name && panel}>
      {['Ada', 'Nora'].map((one) => (
        <button key={one} type="button" onClick={() => open(one)}>
          {one}
        </button>
      ))}
    </Beside>
  );
}

it('takes the keyboard into what it opens and back to the line, and leaves a pointer alone', () => {
  vi.useFakeTimers();
  render(<Contacts />);
  const press = (name: string, detail: number) => {
    // A name given as a string must match in full, so "Ada" doesn't find "Close Ada" as well.
    const button = screen.getByRole('button', { name });
    act(() => button.focus());
    // A click made by the keyboard reports a detail of 0, one by a pointer 1 or more; this number
    // alone tells the two apart here.
    fireEvent.click(button, { detail });
    // Lets focus that is moved by a timer arrive before it is read.
    act(() => void vi.advanceTimersByTime(1_000));
    const { activeElement: at } = document;
    return at?.getAttribute('aria-label') ?? at?.textContent;
  };
  expect([press('Ada', 1), press('Nora', 1)]).toEqual(['Ada', 'Nora']);
  // Both answers read "Ada", first from the panel's label, then from the button's text, so the tag
  // name checked next proves that the focus went back to the list.
  expect([press('Ada', 0), press('Close Ada', 0)]).toEqual(['Ada', 'Ada']);
  expect(document.activeElement?.tagName).toBe('BUTTON');
  press('Nora', 0);
  expect(document.activeElement?.tagName).toBe('ASIDE');
});
