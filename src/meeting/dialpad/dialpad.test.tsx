// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { hearCommands, openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { DialpadCard } from './DialpadCard';
import { DtmfTones } from './DtmfTones';

beforeEach(() => {
  vi.useFakeTimers();
  // Silences the tones, so only the sending is tested.
  vi.spyOn(DtmfTones, 'play').mockReturnValue();
  openMeeting();
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * A string stands for a plain key press; an object gives the whole event, with repeat or a
 * modifier.
 */
const type = (...keys: (string | object)[]) => {
  for (const key of keys) fireEvent.keyDown(window, typeof key === 'string' ? { key } : key);
};

it('sends what is pressed to the telephone that was called, also when the card closes at once', () => {
  const phone = { is_internet: false, on_call_status: 'on_call' } as const;
  // Both 2 and 3 are telephones in the call, but only 3 has answered a call from here, so the
  // digits go to 3.
  receive(person(1), person(2, phone), person(3, { ...phone, dialout_status: 'answered' }));
  const said = hearCommands();
  const { unmount } = render(
    <>
      <input placeholder="Chat" />
      <DialpadCard onClose={() => {}} />
    </>,
    { wrapper: InEnglish },
  );
  fireEvent.click(screen.getByRole('button', { name: '*' }));
  // Of these only the first 1 and the last 2 count.
  type('1', { key: '1', repeat: true }, { key: '2', ctrlKey: true }, 'a', '2');
  // One millisecond short of the pause, so 3 starts the wait anew and goes out together with *12.
  vi.advanceTimersByTime(999);
  type('3');
  fireEvent.keyDown(screen.getByPlaceholderText('Chat'), { key: '7' });
  vi.advanceTimersByTime(1_000);
  type('4');
  expect(screen.getByRole('status').textContent).toBe('*1234');
  // Sends the 4 at once, before its second is over. The 5 comes when nobody listens any more.
  unmount();
  type('5');
  vi.advanceTimersByTime(2_000);
  const sent = (digits: string) => `send_digits {"participant_id":3,"digits":"${digits}"}`;
  expect(said).toEqual([sent('*123'), sent('4')]);
});

it('sends nothing while no telephone takes part', () => {
  receive(person(1), person(2));
  const said = hearCommands();
  render(<DialpadCard onClose={() => {}} />, { wrapper: InEnglish });
  type('1');
  vi.advanceTimersByTime(2_000);
  expect(said).toEqual([]);
});
