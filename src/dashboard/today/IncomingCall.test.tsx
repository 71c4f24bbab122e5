// @vitest-environment jsdom
import { render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { expect, it, vi } from 'vitest';
import { page } from '@/core/platform';
import { SessionContext } from '@/ui/contexts';
import { InEnglish } from '@/ui/text/InEnglish';
import { UpcomingConferencesStore } from '@/upcoming';
import { IncomingCall } from './IncomingCall';

// The first column only completes the test's title. The second goes into the session, and the
// third says how often the ringtone must have been played.
it.each([
  ['the account’s owner', null, 1],
  ['no administrator who looks through the account', 'Marta Lindqvist', 0],
])('rings for %s', (_, administrator, times) => {
  const play = vi.fn(async () => undefined);
  // A plain function, because an arrow function can't be called with `new`. The object it returns
  // takes the place of the instance, so the test holds the very `play` that the component calls.
  vi.spyOn(page, 'Audio').mockImplementation(function ring() {
    return { play, pause() {} } as never;
  });
  vi.spyOn(UpcomingConferencesStore, 'getIncomingCalls').mockReturnValue([
    { id: 5, organizer: 'Nora' },
  ] as never);
  // `/conf/chat` isn't one of the paths where today's list stands. On `/conf` the component could
  // leave the alert to that list and render nothing.
  const { unmount } = render(
    <MemoryRouter initialEntries={['/conf/chat']}>
      <SessionContext value={{ administrator }}>
        <IncomingCall />
      </SessionContext>
    </MemoryRouter>,
    { wrapper: InEnglish },
  );
  // The alert appears in both cases; only the sound depends on who is looking.
  expect(screen.getByRole('alert').textContent).toContain('Nora');
  expect(play).toHaveBeenCalledTimes(times);
  // Takes the alert away before the next case renders its own, since `getByRole` throws when it
  // finds two.
  unmount();
});
