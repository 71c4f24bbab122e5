export interface PollAnswer {
  /** Null until the service has stored it. */
  readonly id: number | null;
  readonly answer: string;
  /** Who chose it, as far as the viewer may know: in a secret vote, and for those who don't lead, only themselves. */
  readonly participant_ids?: readonly number[];
  /** How many chose it; absent for those who aren't shown the results. */
  readonly vote_count?: number;
}

/** A question that a host prepares, and puts to everybody in the meeting. */
export interface PollQuestion {
  readonly id: number | null;
  readonly question: string;
  readonly answers: readonly PollAnswer[];
  /** Null before it was launched, false when it is over. */
  readonly active: boolean | null;
  readonly show_everyone_results: boolean;
  readonly anonymous_voting: boolean;
  /** How many have voted, for those who see the results. */
  readonly participant_count?: number;
}

/** What a moderator begins a poll with. */
export const NEW_POLL: PollQuestion = {
  id: null,
  question: '',
  answers: [
    { id: null, answer: '' },
    { id: null, answer: '' },
  ],
  active: null,
  show_everyone_results: false,
  anonymous_voting: false,
};

const isBlank = (text: string) => !text.trim();
const written = (answers: readonly PollAnswer[]) => answers.filter(({ answer }) => !isBlank(answer));

/** A question that people can answer: it has words, and so have two of its options. */
export const isComplete = ({ question, answers }: Pick<PollQuestion, 'question' | 'answers'>) =>
  !isBlank(question) && written(answers).length >= 2;

export const withoutBlanks = <P extends Pick<PollQuestion, 'answers'>>(poll: P): P => ({
  ...poll,
  answers: written(poll.answers),
});
