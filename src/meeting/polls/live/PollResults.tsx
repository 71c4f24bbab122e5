/*
 * Lists the answers of a poll with their counts, marking the viewer's own vote and the answers in
 * the lead. PollShare draws a bar beside each count unless it is given Voters to show instead. An
 * answer that nobody chose then has neither bar nor names, since Voters still takes the bar's
 * place when it renders nothing.
 */
import { useStore } from '@/core/dispatcher';
import { ParticipantStore } from '@/meeting/state';
import { Avatar } from '@/ui/avatar/Avatar';
import { classes } from '@/ui/classes';
import { Text } from '@/ui/text';
import type { PollQuestion } from '../PollQuestion';
import { isOwnVote } from './PollActions';
import { PollShare } from './PollShare';

/** More faces say nothing more; the names go on. */
const MOST_FACES = 12;

/** Who stands behind an answer. */
function Voters({ ids }: { ids: readonly number[] }) {
  // Ids that the store doesn't know are left out: of 1 and 9 with 9 unknown, only the first is
  // named. The count beside them comes from the poll, so it can exceed the number of names.
  const voters = useStore(ParticipantStore, () => ids.flatMap((id) => ParticipantStore.get(id) ?? []));
  if (voters.length === 0) return null;
  // Fifteen voters give 12 faces and 15 names. The faces are hidden from screen readers, which get
  // the names as text.
  return (
    <div className="poll__voters">
      <span className="faces" aria-hidden="true">
        {voters.slice(0, MOST_FACES).map(({ id, name, picture_url }) => (
          <Avatar key={id} name={name} src={picture_url} size="small" />
        ))}
      </span>
      <span className="small quiet">{voters.map(({ name }) => name).join(', ')}</span>
    </div>
  );
}

/** What people chose: as many as the viewer may know of, and who, where they may know that too. */
export function PollResults({ poll, showsNames }: { poll: PollQuestion; showsNames: boolean }) {
  // The floor of 1 keeps answers without votes from leading: counts of 0 and 0 mark neither, while
  // 3, 3 and 1 mark the first two.
  const most = Math.max(1, ...poll.answers.map(({ vote_count = 0 }) => vote_count));
  return (
    <ul className="fs-exclude">
      {poll.answers.map((answer) => (
        <li
          key={answer.id}
          className={classes('poll__result', answer.vote_count === most && 'poll__result--first')}
        >
          <span>
            {answer.answer}
            {isOwnVote(answer) && (
              <span className="poll__own small">
                <Text id="polls.your_vote" />
              </span>
            )}
          </span>
          <PollShare poll={poll} answer={answer}>
            {showsNames ? <Voters ids={answer.participant_ids ?? []} /> : undefined}
          </PollShare>
        </li>
      ))}
    </ul>
  );
}
