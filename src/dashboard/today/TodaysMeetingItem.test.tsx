// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { InEnglish } from '@/ui/text/InEnglish';
import type { UpcomingConferenceEntry } from '@/upcoming';
import { TodaysMeetingItem } from './TodaysMeetingItem';

// With the clock under the test's control, the start lies exactly ten minutes ahead at the first
// render, however slow the machine is.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('lets people in a while before, and says that the meeting runs only from its hour on', () => {
  const start_time = new Date(Date.now() + 10 * 60_000).toISOString();
  const participant = { call_organizer: false, start_time };
  // Active although its start is still to come: the state in which it can be joined but isn't yet
  // called running. The cast at the render allows leaving out the fields that don't matter here.
  const conference = { id: 1, subject: 'Weekly', start_time, is_active: true, participant };
  render(
    <TodaysMeetingItem conference={conference as UpcomingConferenceEntry} type="video" isFirst={false} />,
    { wrapper: InEnglish },
  );
  expect(screen.getByRole('button', { name: 'Join' })).toBeTruthy();
  expect(screen.getByText('in 10 minutes')).toBeTruthy();
  // Moves the clock by 600,000 ms, to the very moment of the start, so that moment must already
  // count as begun. `act` lets React finish the update before the next look.
  act(() => void vi.advanceTimersByTime(10 * 60_000));
  expect(screen.getByText('in progress')).toBeTruthy();
});
