/*
 * Shows one poll either as an editor or as a section that folds out, and offers a moderator what
 * its state allows. A poll goes from active null, prepared, to true, running, and to false, over.
 * Whether it is edited or unfolded is kept here, while the poll itself belongs to the parent,
 * which gets each change through the callbacks together with the poll's index.
 */
import { useState } from 'react';
import { Button } from '@/ui/button/Button';
import { Checkbox } from '@/ui/form/Checkbox';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import { PollEditor } from './PollEditor';
import { isComplete, type PollQuestion } from './PollQuestion';
import './polls.css';

type Props = {
  poll: PollQuestion;
  /** The poll's place among the others, from 0. */
  pollIndex: number;
  pollCount: number;
  isModerator: boolean;
  /** One of the polls is being written: what would take that away isn't offered meanwhile. */
  editingPoll: boolean;
  onEditingChange: (isEditing: boolean) => void;
  /** False when it couldn't be saved: what was written stays then. */
  // biome-ignore lint/suspicious/noConfusingVoidType: most keep it at once, and answer nothing
  onPollSave: (poll: PollQuestion, index: number) => void | Promise<boolean>;
  /**
   * Called for the delete button, and also when somebody cancels a new poll.
   */
  onPollDelete: (poll: PollQuestion, index: number) => void;
  /** Only a meeting can launch polls, and end them. */
  onLaunchClicked?: (poll: PollQuestion) => void;
  /**
   * Without it a running poll has no button to end it, and its setting for the results can only be
   * read.
   */
  onEndPollClicked?: (poll: PollQuestion) => void;
};

/** One poll among others: folded to its question until somebody wants to see or change it. */
export function PollView({
  poll,
  pollIndex,
  pollCount,
  isModerator,
  editingPoll,
  onEditingChange,
  onPollSave,
  onPollDelete,
  onLaunchClicked,
  onEndPollClicked,
}: Props) {
  // Judged by the stored poll and not by the draft. An unlaunched poll with a blank question or
  // fewer than two written options is new, and NEW_POLL is both.
  const isNew = poll.active === null && !isComplete(poll);
  // isNew counts at the first render only; a poll that is completed later doesn't close its editor
  // by that.
  const [isEditing, setEditing] = useState(isNew);
  const [isOpen, setOpen] = useState(false);
  const { question, answers, active, show_everyone_results: isForAll, anonymous_voting } = poll;
  // The parent hears of changes only, not of an editor that is open from the first render.
  const edit = (next: boolean) => {
    setEditing(next);
    onEditingChange(next);
  };
  // Stands below the hooks, so that they run in the same order in both views; isOpen thus survives
  // the editing.
  if (isEditing)
    return (
      <PollEditor
        poll={poll}
        onSave={async (saved) => {
          // Only false keeps the editor open. A callback that answers nothing gives undefined,
          // which counts as saved.
          if ((await onPollSave(saved, pollIndex)) !== false) edit(false);
        }}
        onCancel={() => {
          edit(false);
          // A new poll has nothing worth keeping, so cancelling removes it; for a complete one it
          // only drops the changes.
          if (isNew) onPollDelete(poll, pollIndex);
        }}
      />
    );
  // For a moderator, null brings launching, editing and deleting, unless a poll is being written;
  // true brings the end button and a setting that can still be switched; false leaves only the
  // reading. The vote count needs a poll that was launched, and shows 0 where participant_count is
  // absent.
  return (
    <section className="poll">
      <button type="button" className="poll__head" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
        <span className="small quiet">
          <Text id="schedule.poll.poll_count" values={{ pollIndex: pollIndex + 1, pollCount }} />
        </span>{' '}
        <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size="small" />
        <span className="strong fs-exclude">{question}</span>
      </button>
      {isOpen && (
        <>
          <ul className="fs-exclude">
            {answers.map(({ id, answer }, index) => (
              <li key={id ?? index} className="poll__write">
                <i className="tick" />
                {answer}
              </li>
            ))}
          </ul>
          {isModerator && active !== null && (
            <p className="small quiet">
              <Text id="analytics.total" />{' '}
              <Text id="button_bar.count_votes" values={{ count: poll.participant_count ?? 0 }} />
            </p>
          )}
          {active === true && isModerator && onEndPollClicked ? (
            <Checkbox
              checked={isForAll}
              onChange={() => onPollSave({ ...poll, show_everyone_results: !isForAll }, pollIndex)}
            >
              <Text id="schedule.poll.show_everyone_results" />
            </Checkbox>
          ) : (
            (isForAll || anonymous_voting) && (
              <div>
                {isForAll && (
                  <Checkbox checked disabled readOnly>
                    <Text id="schedule.poll.show_everyone_results" />
                  </Checkbox>
                )}
                {anonymous_voting && (
                  <Checkbox checked disabled readOnly>
                    <Text id="schedule.poll.allow_anonymous" />
                  </Checkbox>
                )}
              </div>
            )
          )}
        </>
      )}
      {active === true && isModerator && onEndPollClicked && (
        <Button id="endPoll" onClick={() => onEndPollClicked(poll)}>
          <Text id="button_bar.end_poll" />
        </Button>
      )}
      {active === null && isModerator && !editingPoll && (
        <p className="line">
          {onLaunchClicked && (
            <Button look="secondary" size="small" onClick={() => onLaunchClicked(poll)}>
              <Text id="buttons.launch" />
            </Button>
          )}
          <Button look="tertiary" size="small" onClick={() => edit(true)}>
            <Text id="buttons.edit" />
          </Button>
          <Button look="clear" size="small" icon="trash" onClick={() => onPollDelete(poll, pollIndex)}>
            <Text id="schedule.poll.delete_poll" />
          </Button>
        </p>
      )}
    </section>
  );
}
