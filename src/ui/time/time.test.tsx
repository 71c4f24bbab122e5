// @vitest-environment jsdom
import { act, render } from '@testing-library/react';
import { StrictMode } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TIME_ONLY } from '@/core/constants';
import { InLanguage } from '@/ui/text/InEnglish';
import { ElapsedTime } from './ElapsedTime';
import { RelativeTime } from './RelativeTime';

// The clock starts at 14:05:30 local time, so 30 seconds are enough to turn 2:05 into 2:06.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2020, 11, 19, 14, 5, 30) }));
afterEach(() => void vi.useRealTimers());
const pass = (ms: number) => act(() => vi.advanceTimersByTime(ms));
/**
 * StrictMode runs effects twice on mounting, so a timer that isn't cleared would show in the count
 * of timers.
 */
const page = (element: React.ReactElement) => (
  <StrictMode>
    <InLanguage>{element}</InLanguage>
  </StrictMode>
);

it('is a clock that follows the minute', () => {
  const { container, rerender } = render(page(<ElapsedTime />));
  expect(container.textContent).toBe('Saturday, December 19, 2:05 PM');
  pass(30_000);
  expect(container.textContent).toBe('Saturday, December 19, 2:06 PM');
  rerender(
    page(
      <ElapsedTime
        format={TIME_ONLY}
        interval={2000}
        timeFormatSettings={{ time_24hr: true, hm_separator: ':' }}
      />,
    ),
  );
  pass(2000);
  // The new format and interval run the effect again: one timer left means that the old one was
  // cleared.
  expect([container.textContent, vi.getTimerCount()]).toEqual(['14:06', 1]);
});

it('says how far away an instant is, then how long ago it was', () => {
  const { container } = render(page(<RelativeTime time={Date.now() + 100_000} />));
  expect(container.textContent).toBe('in 2 minutes');
  // 100 seconds ahead less 180 leaves the instant 80 seconds back. The component redraws every 60
  // seconds, so its third redraw falls exactly here.
  pass(180_000);
  expect(container.textContent).toBe('a minute ago');
});
