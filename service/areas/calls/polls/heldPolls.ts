import type { Meeting } from '../meetings/Meeting';
import { isModerator, type Participant } from '../meetings/Participant';
import type { Prepared } from './NewPoll';

export interface Launched extends Omit<Prepared, 'active'> {
  /** False when it is over. */
  active: boolean;
  /** The chosen answer of each participant. */
  votes: Record<number, number>;
}
export type HeldPoll = Prepared | Launched;

declare module '../meetings/Meeting' {
  interface Meeting {
    /** What people were asked. What nobody has launched yet stands in the meeting's plan. */
    polls?: Launched[];
  }
}

export const launchedPolls = ({ polls = [] }: Meeting): readonly Launched[] => polls;
export const runningPoll = (meeting: Meeting) => launchedPolls(meeting).find(({ active }) => active);

/** A plan keeps its polls, so that a copy of the meeting has them too. */
export const preparedPolls = (meeting: Meeting): readonly Prepared[] =>
  (meeting.plan?.polls ?? []).filter(
    ({ id }) => !launchedPolls(meeting).some((launched) => launched.id === id),
  );

export const isLaunched = (poll: HeldPoll): poll is Launched => poll.active !== null;

/** Whether a participant may vote. Moderators ask, and don't. */
export const mayVote = (participant: Participant) => !isModerator(participant) && !participant.recorder;

/**
 * A poll as moderators see it, or all others. Nobody's choice leaves the service but for moderators, and theirs
 * neither when the vote is secret; how many chose what, only for those who are shown the results.
 */
export function pollDocument(meeting: Meeting, poll: HeldPoll, leads: boolean) {
  const { id, question, active, show_everyone_results, anonymous_voting } = poll;
  const votes = isLaunched(poll) ? Object.entries(poll.votes) : [];
  const isCounted = isLaunched(poll) && (leads || show_everyone_results);
  const answers = poll.answers.map((answer) => {
    const voters = votes.filter(([, chosen]) => chosen === answer.id).map(([voter]) => Number(voter));
    return {
      ...answer,
      participant_ids: leads && !anonymous_voting ? voters : [],
      ...(isCounted && { vote_count: voters.length }),
    };
  });
  return {
    id,
    /** Requests about the poll bring it back. */
    conference_call_id: meeting.id,
    question,
    answers,
    active,
    show_everyone_results,
    anonymous_voting,
    ...(isCounted && { participant_count: votes.length }),
  };
}
export type PollDocument = ReturnType<typeof pollDocument>;

/** Everybody knows what they have chosen themselves. */
export const withOwnVote = (
  poll: PollDocument,
  viewer: Participant,
  chosen: number | undefined,
): PollDocument =>
  chosen === undefined
    ? poll
    : {
        ...poll,
        answers: poll.answers.map((answer) =>
          answer.id === chosen && !answer.participant_ids.includes(viewer.id)
            ? { ...answer, participant_ids: [viewer.id] }
            : answer,
        ),
      };
