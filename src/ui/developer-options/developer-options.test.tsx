// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { FEATURE_FLAGS } from '@/core/constants';
import { applyDefaultFeatureFlags, Features } from '@/core/features';
import devices from '@/locales/en/app/devices.json';
import developer from '@/locales/en/common/developer.json';
import shell from '@/locales/en/common/shell.json';
import { InLanguage } from '@/ui/text/InEnglish';
import { DeveloperOptions } from './DeveloperOptions';

// The flags are shared by the whole module and the first test flips one, so each test starts from
// the defaults.
beforeEach(() => applyDefaultFeatureFlags());
afterEach(cleanup);

const press = (key: string, more = {}) => fireEvent.keyDown(window, { key, ...more });
const toggle = { ctrlKey: true, shiftKey: true };

it('opens by its keys, finds options by letters, and closes on Escape', { timeout: 60_000 }, async () => {
  render(
    <InLanguage messages={{ ...devices, ...developer, ...shell }}>
      <DeveloperOptions />
    </InLanguage>,
  );
  press('~', toggle);
  // A key that is held down repeats; the drawer must still be open after that.
  press('~', { ...toggle, repeat: true });
  // Counted before anything is typed, to compare with once the filter is gone.
  const all = (await screen.findAllByRole('switch', undefined, { timeout: 45_000 })).length;
  // The capital matters: rows compare in lower case, so the drawer has to lower what is typed.
  for (const key of 'Whiteb') press(key);
  expect(screen.getAllByRole('switch').map((row) => row.closest('label')?.textContent)).toEqual([
    'Whiteboard',
  ]);

  // Read first, so that the test holds whatever the default is.
  const before = Features.enabled('FEATURE_FLAG_WHITEBOARD');
  fireEvent.click(screen.getByRole('switch'));
  expect(Features.enabled('FEATURE_FLAG_WHITEBOARD')).toBe(!before);
  // One press brings all rows back, though six letters were typed.
  press('Backspace');
  expect(screen.getAllByRole('switch')).toHaveLength(all);
  press('Escape');
  expect(screen.queryByRole('switch')).toBeNull();
});

// Comparing with an empty list makes a failure name the flags that lack words.
it('has words for every flag', () =>
  expect(FEATURE_FLAGS.filter((name) => !(`feature_flags.${name}` in developer))).toEqual([]));
