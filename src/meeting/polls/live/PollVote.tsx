/*
 * Lets a participant vote with one press and shows the choice at once, before the store confirms
 * it. The pressed answer covers the stored one until PollActions.vote has settled; then the store
 * alone decides, so a failed vote falls back by itself.
 */
import { useState } from 'react';
import { Text } from '@/ui/text';
import type { PollQuestion } from '../PollQuestion';
import { isOwnVote, PollActions } from './PollActions';
import { PollShare } from './PollShare';

/** One press on an answer is a vote; one on another changes it. */
export function PollVote({ poll }: { poll: PollQuestion }) {
  const { answers, anonymous_voting: isSecret } = poll;
  /** Pressed, and on its way. */
  const [pressed, setPressed] = useState<number | null>();
  // Undefined until the store has a vote of the viewer, which also keeps the counts hidden below.
  const held = answers.find(isOwnVote)?.id;
  // With 51 stored and 52 just pressed, 52 is shown as chosen.
  const chosen = pressed ?? held;
  const vote = async (id: number | null) => {
    // Pressing the chosen answer again sends nothing, even while its vote is on its way.
    if (id === chosen) return;
    setPressed(id);
    await PollActions.vote(id);
    // Clears only its own press: if 52 is pressed while 51 is still waiting, the end of 51 leaves
    // 52 standing.
    setPressed((latest) => (latest === id ? undefined : latest));
  };
  return (
    <>
      <ul className="fs-exclude">
        {answers.map((answer) => (
          <li key={answer.id}>
            <button
              type="button"
              className="poll__vote"
              aria-pressed={answer.id === chosen}
              onClick={() => void vote(answer.id)}
            >
              <i className="tick" />
              <span>{answer.answer}</span>
              {/* nobody is led by the others before they have chosen themselves */}
              {held !== undefined && <PollShare poll={poll} answer={answer} />}
            </button>
          </li>
        ))}
      </ul>
      <p className="small quiet" role="status">
        {chosen !== undefined && (
          <>
            <Text id="polls.change_vote" />{' '}
          </>
        )}
        <Text id={isSecret ? 'polls.secret' : 'polls.open'} />
      </p>
    </>
  );
}
