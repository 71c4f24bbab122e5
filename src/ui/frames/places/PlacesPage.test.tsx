// @vitest-environment jsdom
import { cleanup, render, screen } from '@testing-library/react';
import { MemoryRouter, Route, Routes } from 'react-router';
import { afterEach, expect, it, vi } from 'vitest';
import { InEnglish } from '@/ui/text/InEnglish';
import type { PlaceGroups } from './Place';

vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
/**
 * Imported only after the stub, as a static import would be hoisted above it and load the page's
 * modules without matchMedia, which jsdom lacks.
 */
const { PlacesPage } = await import('./PlacesPage');

/**
 * All places share one label and title, so a segment's own text can come only from its panel.
 */
const place = (segment: string, isThere = true): PlaceGroups[0][0] => ({
  segment,
  label: 'settings.sidebar.password',
  title: 'settings.your_password.title',
  isThere: () => isThere,
  Panel: () => <p>{segment}</p>,
});

afterEach(cleanup);

// The bare address leads to the first open place, and an unknown one goes to the root and from
// there to the same. "closed" is known but not open, so its address stays and no panel shows.
it.each([
  ['/settings/second', 'second'],
  ['/settings', 'first'],
  ['/settings/of-long-ago/more', 'first'],
  ['/settings/closed', undefined],
])('shows at %s the place %s', async (address, shown) => {
  render(
    <InEnglish>
      <MemoryRouter initialEntries={[address]}>
        <Routes>
          <Route
            path="settings/*"
            element={
              <PlacesPage
                root="/settings"
                places={[[place('first'), place('second')], [place('closed', false)]]}
                title="settings.sidebar.title"
                menuLabel="aria-label.general_settings.menu"
              />
            }
          />
        </Routes>
      </MemoryRouter>
    </InEnglish>,
  );
  for (const segment of ['first', 'second', 'closed'])
    expect(Boolean(screen.queryByText(segment)), segment).toBe(segment === shown);
  // features may still be on the way
  expect(screen.queryByText('Not available to you')).toBeNull();
  // The refusal must not show at once, but has to appear within ten seconds.
  if (!shown) await screen.findByText('Not available to you', {}, { timeout: 10_000 });
});
