// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { COMMAND_EFFECT_MS } from '@/core/constants';
import { FeatureActions } from '@/core/features';
import { sliceStore } from '@/core/slices';
import { openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { ToastContainer } from '@/ui/toast/ToastContainer';
import type { PollQuestion } from '../PollQuestion';
import { activePoll } from './activePoll';
import { PollChannel } from './PollChannel';
import { PollNews } from './PollNews';
import { PollPanel } from './PollPanel';

/**
 * A running poll without votes, from which the tests derive theirs. The viewer is participant 1,
 * so an answer that lists 1 is the viewer's own vote.
 */
const poll: PollQuestion = {
  id: 5,
  question: 'Which day?',
  answers: [
    { id: 51, answer: 'Monday', participant_ids: [] },
    { id: 52, answer: 'Friday', participant_ids: [] },
  ],
  active: true,
  show_everyone_results: false,
  anonymous_voting: false,
};
/**
 * Plays the part of the service by writing to the store directly. Pushing a poll with the same id
 * again stands for a change to it.
 */
const push = (...polls: PollQuestion[]) => act(() => void sliceStore.dispatch(activePoll.addRecords(polls)));
const button = (name: string) => screen.getByRole('button', { name });
const field = (name: string) => screen.getByRole('textbox', { name }) as HTMLInputElement;

/**
 * Each command that the page would have sent, in order.
 */
let said: [string, unknown][];
/**
 * user-event pauses between its steps with timers, which would never end on a fake clock unless it
 * moves that clock itself.
 */
const user = userEvent.setup({ advanceTimers: (ms) => vi.advanceTimersByTime(ms) });
const open = (role: 'moderator' | 'participant') => {
  openMeeting();
  FeatureActions.enable('FEATURE_FLAG_POLL');
  receive(person(1, { role }));
  // PollNews belongs here although the panel is under test: it closes the form when a poll begins.
  // The container makes the notice of a failure visible.
  const room = (
    <>
      <PollNews />
      <PollPanel />
      <ToastContainer />
    </>
  );
  render(room, { wrapper: InEnglish });
};
beforeEach(() => {
  // The fake clock also runs on with real time, so that the findBy queries can go on polling; the
  // tests jump ahead only to let a wait run out.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  said = [];
  // Nothing is sent and no answer comes, so a command fails after COMMAND_EFFECT_MS unless the
  // test pushes its effect.
  vi.spyOn(PollChannel, 'perform').mockImplementation((action, data) => void said.push([action, data]));
});
afterEach(() => {
  // Unmounts while the fake clock is still in place, so that clean-ups cancel their timers on the
  // clock that set them.
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('keeps a poll that did not start, and has room for the next after somebody else ended it', async () => {
  open('moderator');
  await user.click(button('Create poll'));
  await user.keyboard('Which day?{Enter}Monday{Enter}  ');
  // Two spaces are no answer, so with only Monday filled in the poll can't start yet.
  expect(button('Start poll').getAttribute('aria-disabled')).toBe('true');
  // Enter opens a third field for Friday. The blank second one stays in the form but is missing
  // from the command below.
  await user.keyboard('{Enter}Friday');
  await user.click(button('Start poll'));
  expect(said).toEqual([
    [
      'create_and_start_poll',
      expect.objectContaining({ question: 'Which day?', answers: ['Monday', 'Friday'] }),
    ],
  ]);
  // No poll was pushed, so the wait runs out and the start counts as failed.
  await act(() => vi.advanceTimersByTimeAsync(COMMAND_EFFECT_MS));
  await screen.findByText("That didn't work. Please try again.");
  // Friday is still the third option: sending left out the blank answer without altering the form.
  expect(field('Option 3').value).toBe('Friday');

  // pasted from a text with lines: the service makes one of them
  await user.click(field('Ask a poll question...'));
  await user.clear(field('Ask a poll question...'));
  await user.paste('Which\nday?');
  await user.click(button('Start poll'));
  // The running poll's id goes from undefined to 5, which is the effect that start waits for. Its
  // question has a space where the pasted one has a line break, and must still be recognised as
  // the same.
  push(poll);
  await screen.findByText('End poll');
  push({ ...poll, active: false });
  await user.click(button('Create poll'));
  // The start button is there only when the loading sign has gone, so finding it shows that
  // launchClicked was lowered as well.
  expect([field('Ask a poll question...').value, button('Start poll')]).toEqual(['', expect.anything()]);
});

test('a press is a vote, and goes back when nothing came of it', async () => {
  open('participant');
  // Poll 4 is only prepared, and a participant must not see it.
  push({ ...poll, id: 4, active: null }, poll);
  // The two matches are the notice and the heading in the panel; a third would be the prepared
  // poll.
  expect(screen.getAllByText(/Which day\?/)).toHaveLength(2);
  const isChosen = (name: string) => button(name).getAttribute('aria-pressed');
  await user.click(button('Monday'));
  // Monday is shown as chosen though the store holds no vote yet.
  expect([isChosen('Monday'), said]).toEqual([
    'true',
    [['submit_participant_poll_answer', { poll_answer_id: 51 }]],
  ]);
  const [monday, friday] = poll.answers as [PollQuestion['answers'][0], PollQuestion['answers'][0]];
  // Confirms the vote for Monday, so that there is something to go back to when the next one
  // fails.
  push({ ...poll, answers: [{ ...monday, participant_ids: [1] }, friday] });
  await user.click(button('Friday'));
  expect([isChosen('Monday'), isChosen('Friday')]).toEqual(['false', 'true']);
  await act(() => vi.advanceTimersByTimeAsync(COMMAND_EFFECT_MS));
  // The vote for Friday had no effect in time, so the stored one for Monday shows again.
  expect([isChosen('Monday'), isChosen('Friday')]).toEqual(['true', 'false']);
  push({ ...poll, active: false });
  expect(screen.getByText('Only the moderators see the results.')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Create poll' })).toBeNull();
});

test('offers what it did before when somebody else deletes the poll that is being edited', async () => {
  open('moderator');
  // Both have the same question, so only their ids tell them apart.
  const [edited, other] = [
    { ...poll, active: null },
    { ...poll, id: 4, active: null },
  ];
  push(edited, other);
  await user.click(screen.getAllByRole('button', { name: 'Edit' })[0]!);
  expect(screen.queryByRole('button', { name: 'Create poll' })).toBeNull();
  // Deletes it in the store alone, as when the news comes from elsewhere. The panel still
  // remembers id 5 as being edited, but no prepared poll has that id any more.
  act(() => void sliceStore.dispatch(activePoll.deleteRecord(edited)));
  // The query throws unless exactly one button matches, so this also shows that a single poll is
  // left and that it isn't being edited.
  expect([button('Edit'), button('Create poll')]).toEqual([expect.anything(), expect.anything()]);
});
