// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { Link, MemoryRouter, Route, Routes } from 'react-router';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { SkipLink } from '../frames/SkipLink';
import { InEnglish } from '../text/InEnglish';
import { ScreenVoice } from './ScreenVoice';

// Walks through five routes in a memory router and compares, after the steps, what has the focus
// with what the status line says. A step focuses a link, clicks it and lets the fake clock run
// past the first 60 ms tick of ScreenVoice. The steps of the first test build on each other,
// because a heading counts as new only against those remembered at the last key, press or click.
// The second test covers the page with a panel instead.
beforeEach(() => {
  vi.useFakeTimers();
  // ScreenVoice moves the focus to a heading only while the document has it, so the answer is
  // fixed here.
  vi.spyOn(document, 'hasFocus').mockReturnValue(true);
  // Where the method is lacking, all elements count as visible, and only `inert` can cover a
  // heading.
  Element.prototype.checkVisibility ??= () => true;
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * While the busy button is there, headingsOfScreen gives an empty list, so the wait for the screen
 * goes on.
 */
function Late() {
  const [isThere, setThere] = useState(false);
  return isThere ? (
    <main>
      <h1>Drive</h1>
    </main>
  ) : (
    <main aria-label="late">
      <button type="button" aria-busy="true" onClick={() => setThere(true)}>
        Arrive
      </button>
    </main>
  );
}

const contacts = (part: string) => (
  <main>
    <h1>Contacts</h1>
    <input aria-label="Search" ref={(field) => field?.focus()} />
    {part}
  </main>
);
/**
 * Both settings routes share one heading, so going from one to the other brings no new heading.
 */
const settings = (part: string) => (
  <main>
    <h1>Settings</h1>
    {part}
  </main>
);

const places = (
  <main>
    <h1>Places</h1>
    <nav>
      <a href="/first">first</a>
    </nav>
  </main>
);

/**
 * A fired click doesn't move the focus as a browser's would, and ScreenVoice starts from what has
 * it.
 */
const focus = (name: string) => {
  const link = screen.getByRole('link', { name });
  act(() => link.focus());
  return link;
};
const go = (name: string) => {
  fireEvent.click(focus(name));
  act(() => void vi.advanceTimersByTime(100));
};
const heard = () => [document.activeElement?.textContent, screen.getByRole('status').textContent];

it('leads to the heading of each new screen, says it where a field has the focus, and leaves tabs alone', () => {
  render(
    <MemoryRouter initialEntries={['/settings']}>
      <header>
        <SkipLink />
        {['settings', 'settings/sound', 'contacts', 'drive', 'places'].map((place) => (
          <Link key={place} to={`/${place}`}>
            {place}
          </Link>
        ))}
      </header>
      <Routes>
        <Route path="settings" element={settings('all')} />
        <Route path="settings/sound" element={settings('sound')} />
        <Route path="contacts" element={contacts('all')} />
        <Route path="drive" element={<Late />} />
        <Route path="places" element={places} />
      </Routes>
      <ScreenVoice />
    </MemoryRouter>,
    { wrapper: InEnglish },
  );
  expect(heard()).toEqual([document.body.textContent, '']);
  go('settings/sound');
  expect(heard()).toEqual(['settings/sound', '']);
  // from an open menu too, below which the page can't be reached
  const page = screen.getByRole('main');
  const link = focus('settings');
  // The click remembers the headings while the page is inert. headingsOfScreen doesn't leave out
  // inert ones, so "Settings" is remembered and isn't taken for new afterwards.
  page.toggleAttribute('inert', true);
  fireEvent.click(link);
  page.toggleAttribute('inert', false);
  act(() => void vi.advanceTimersByTime(100));
  expect(heard()).toEqual(['settings', '']);
  go('contacts');
  expect(heard()).toEqual(['', 'Contacts']);
  act(() => void vi.advanceTimersByTime(3_000));
  expect(heard()).toEqual(['', '']);
  go('settings');
  expect(heard()).toEqual(['Settings', '']);

  go('drive');
  expect(heard()).toEqual(['drive', '']);
  // This click raises the count of deeds above the one taken at the first tick. The next tick
  // finds "Drive" but stops without moving the focus.
  act(() => screen.getByRole('button', { name: 'Arrive' }).click());
  act(() => void vi.advanceTimersByTime(100));
  // a press of one's own ends the wait, and the skip link still finds the way
  fireEvent.click(screen.getByRole('button', { name: 'Skip the menus' }));
  expect(heard()).toEqual(['Drive', '']);

  // at once at a link of the new screen, without a key: there the focus stays
  fireEvent.click(focus('places'));
  // The clock hasn't moved since the click, so the first tick finds the focus already inside main
  // and keeps the link "places" as the start.
  focus('first');
  act(() => void vi.advanceTimersByTime(100));
  expect(heard()).toEqual(['first', 'Places']);
});

it('leads past the menus to the panel that covers the page', () => {
  render(
    <>
      <SkipLink />
      <div inert>
        <main>
          <h1>Stage</h1>
        </main>
      </div>
      <aside className="panel">Chat</aside>
    </>,
    { wrapper: InEnglish },
  );
  fireEvent.click(screen.getByRole('button', { name: 'Skip the menus' }));
  expect(document.activeElement?.textContent).toBe('Chat');
});
