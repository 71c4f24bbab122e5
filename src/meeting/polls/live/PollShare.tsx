import type { ReactNode } from 'react';
import { Level } from '@/ui/progress/Level';
import type { PollAnswer, PollQuestion } from '../PollQuestion';

type Props = { poll: PollQuestion; answer: PollAnswer; children?: ReactNode };

/**
 * How many chose an answer, and how many of all that is, or whatever says so in its place; nothing for those who aren't
 * shown it.
 */
export function PollShare({
  poll: { participant_count = 0 },
  answer: { answer, vote_count },
  children,
}: Props) {
  if (vote_count === undefined) return null;
  return (
    <>
      <b>{vote_count}</b>
      {children ?? <Level value={vote_count / Math.max(1, participant_count)} label={answer} />}
    </>
  );
}
