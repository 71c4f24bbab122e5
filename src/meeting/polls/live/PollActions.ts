/*
 * Carries out what people do with polls and tells callers by a boolean whether it worked.
 * Starting, launching, ending and voting go over the channel, and count as done when the store
 * shows the effect in time. Saving and deleting go through the resource slice and are judged by
 * the outcome they return. A failure is announced here, so callers needn't do it.
 */
import { COMMAND_EFFECT_MS } from '@/core/constants';
import type { Outcome } from '@/core/requests';
import { sliceStore } from '@/core/slices';
import { plainLine } from '@/core/validation';
import { awaitChange } from '@/meeting/commands/awaitChange';
import { sayNoEffect } from '@/meeting/commands/participants/sayNoEffect';
import { ConferenceCall } from '@/meeting/state';
import { type PollQuestion, withoutBlanks } from '../PollQuestion';
import { activePoll, getRunningPoll } from './activePoll';
import { PollChannel } from './PollChannel';
import { getPollSidebar, pollSidebar } from './pollSidebar';

const { dispatch, getState } = sliceStore;
/**
 * Reads the store afresh at each call, so an outcome that is checked later sees the poll that runs
 * by then.
 */
const running = () => getRunningPoll(getState());

/** Asks for something, and says so when it hasn't come about in time. */
const ask = (action: string, data: object, outcome: () => unknown) =>
  new Promise<boolean>((resolve) => {
    // The wait is set up before the command goes out, so a quick answer can't slip by. What counts
    // is that the outcome's value changes, not that it is true: for a vote it turns from false to
    // true, for an ended poll from true to false.
    awaitChange([sliceStore], outcome, (hasChanged) => {
      // whoever has left meanwhile wants to know nothing of it
      if (!hasChanged && ConferenceCall.isLoaded()) sayNoEffect();
      // A failure resolves to false instead of rejecting, so callers can tidy up after the await
      // without a catch.
      resolve(hasChanged);
    });
    PollChannel.perform(action, data, { within: COMMAND_EFFECT_MS });
  });

const hasWorked = (outcome: Outcome | undefined): boolean => {
  // No outcome at all counts as a failure, just like one that carries an error.
  const isDone = outcome !== undefined && !('error' in outcome);
  if (!isDone && ConferenceCall.isLoaded()) sayNoEffect();
  return isDone;
};

/** Whether an answer is the viewer's own choice. */
export const isOwnVote = ({ participant_ids = [] }: PollQuestion['answers'][number]): boolean =>
  participant_ids.includes(Number(ConferenceCall.getParticipantId()));

export const PollActions = {
  /** Puts the poll that stands in the quick form to everybody. It stays there until it runs. */
  async start(): Promise<void> {
    // Read once before the wait, so the comparison afterwards is with the question that was sent.
    const { question, answers, showEveryoneResults, anonymousVoting } = getPollSidebar(getState());
    // Drops blank answers but leaves the others as typed: 'Monday', '  ', 'Friday' is sent as
    // 'Monday', 'Friday'.
    const words = answers.filter((answer) => answer.trim());
    // While this is set the form shows a loading sign in place of its buttons, so a second press
    // can't start another poll.
    dispatch(pollSidebar.updateLaunchClicked(true));
    const hasBegun = await ask(
      'create_and_start_poll',
      {
        question,
        answers: words,
        show_everyone_results: showEveryoneResults,
        anonymous_voting: anonymousVoting,
      },
      () => running()?.id,
    );
    // Lowered whether or not the poll began, or the form would stay without buttons. The text is
    // cleared only by the reset below, so a failed start loses nothing.
    dispatch(pollSidebar.updateLaunchClicked(false));
    // another moderator may have been quicker
    if (hasBegun && running()?.question === plainLine(question))
      dispatch(pollSidebar.resetQuestionAndAnswers());
  },
  launch: (poll: PollQuestion) => ask('start_poll', poll, () => running()?.id),
  end: ({ id }: PollQuestion) => ask('end_poll', { question_id: id }, () => running()?.id === id),
  vote: (answerId: number | null) =>
    ask(
      'submit_participant_poll_answer',
      { poll_answer_id: answerId },
      () => running()?.answers.find(isOwnVote)?.id === answerId,
    ),
  save: async (poll: PollQuestion) => hasWorked(await dispatch(activePoll.update(withoutBlanks(poll)))),
  delete: async (poll: PollQuestion) => hasWorked(await dispatch(activePoll.delete(poll))),
};
