export interface PollAnswer {
  /** Null until the service has stored it. */
  readonly id: number | null;
  readonly answer: string;
  /** Who chose it, once the poll runs. */
  readonly participant_ids?: readonly number[];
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
  readonly participant_count?: number;
}
