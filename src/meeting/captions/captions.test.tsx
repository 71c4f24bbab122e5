// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { CaptionContainer } from './CaptionContainer';
import { TranscriptionStore } from './TranscriptionStore';

const say = (participantId: number, message_id: string, text: string, more: object = {}) =>
  act(() =>
    dispatch({
      type: 'RECEIVE_TRANSCRIPTION',
      participantId: String(participantId),
      message_id,
      text,
      timestamp: 1,
      language: 'en',
      confidence: 0.9,
      ...more,
    }),
  );
const turn = (enabled: boolean) => act(() => dispatch({ type: 'UPDATE_TRANSCRIPTION_STATUS', enabled }));
const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));
const interim = { is_interim: true };

let read: () => (string | null)[];
beforeEach(() => {
  vi.useFakeTimers();
  openMeeting();
  receive(person(1, { name: 'Hanna Berg' }), person(2, { name: 'Nora Falk' }));
  const { container } = render(<CaptionContainer />, { wrapper: InEnglish });
  read = () => [...container.querySelectorAll('.caption')].map(({ textContent }) => textContent!.trim());
  turn(true);
});
afterEach(() => {
  cleanup();
  turn(false);
  vi.useRealTimers();
});

it('shows what each person says in one notice, which changes in its place and goes', () => {
  expect(read()).toEqual(['Live call captions have been turned on.']);
  say(1, 'a', 'We shoot', interim);
  say(2, 'b', 'Yes', interim);
  say(1, 'a', 'We should go.');
  say(1, 'c', 'Now?');
  say(3, 'd', 'Bye.');
  expect(read()).toEqual(['Hanna Berg: We should go. Now?', 'Nora Falk: Yes', '???: Bye.']);
  wait(5_000);
  expect(read(), 'what isn’t final yet stays longer').toEqual(['Nora Falk: Yes']);
  wait(5_000);
  expect(read()).toEqual([]);
});

it('lets each phrase of the others be read aloud once, when it is whole', () => {
  const lines = () => [...screen.getByRole('log').children].map(({ textContent }) => textContent!.trim());
  say(2, 'a', 'We', interim);
  say(2, 'a', 'We should', interim);
  say(1, 'b', 'Yes.');
  expect(lines()).toEqual(['Live call captions have been turned on.']);
  say(2, 'a', 'We should go.');
  say(2, 'c', 'Now', interim);
  say(2, 'c', 'Now?');
  wait(10_000);
  expect(lines().slice(1)).toEqual(['Nora Falk: We should go.', 'Nora Falk: Now?']);
  turn(false);
  expect(lines(), 'nobody reads later what was said').toEqual(['Live call captions have been turned off.']);
});

it('begins a new notice after a long sentence, and shows nothing where nothing was understood', () => {
  const long = (end: string) => `${'é'.repeat(60)}${end}`;
  say(1, 'a', long(','));
  say(1, 'b', long('.'));
  say(1, 'c', 'Next.');
  expect(read()).toEqual([`Hanna Berg: ${long(',')} ${long('.')}`, 'Hanna Berg: Next.']);
  say(2, 'x', 'Hm', interim);
  say(2, 'x', '');
  expect(read()).toHaveLength(2);
});

it('shows nothing more once they are off, whatever still arrives', () => {
  say(1, 'a', 'We should');
  turn(false);
  say(1, 'a', 'We should go.');
  expect(read()).toEqual(['Live call captions have been turned off.']);
  wait(1_000);
  expect(read()).toEqual([]);
  turn(true);
  expect(read()).toEqual(['Live call captions have been turned on.']);
});

it('holds nothing after hours of talk', () => {
  const told = vi.fn();
  const end = TranscriptionStore.listen('RECEIVE_TRANSCRIPTION', (_, __, messages) => told(messages.length));
  for (let n = 0; n < 500; n++) {
    say(1, `m${n}`, 'Go on.');
    wait(4_000);
  }
  end();
  // each notice ends with its length
  expect(Math.max(...told.mock.calls.flat())).toBeLessThan(50);
  wait(5_000);
  expect([read(), vi.getTimerCount()]).toEqual([[], 0]);
});
