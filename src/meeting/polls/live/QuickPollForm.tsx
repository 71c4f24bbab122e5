/*
 * Connects the shared poll fields to the pollSidebar slice and starts the poll from there. Edits
 * go to the store and come back as the next draft, so the text outlives the form when a running
 * poll takes its place. PollActions.start reads the same state, which is why the button passes it
 * nothing.
 */
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { Button } from '@/ui/button/Button';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { PollFields } from '../PollFields';
import { isComplete } from '../PollQuestion';
import { PollActions } from './PollActions';
import { getPollSidebar, pollSidebar } from './pollSidebar';

const { dispatch } = sliceStore;

/** A poll that is written in the meeting and begins at once. */
export function QuickPollForm() {
  const form = useShallowEqualSelector(getPollSidebar);
  // Brings the slice's state into the shape the fields expect. The slice holds answers as bare
  // texts, so each gets a null id here.
  const draft = {
    question: form.question,
    answers: form.answers.map((answer) => ({ id: null, answer })),
    show_everyone_results: form.showEveryoneResults,
    anonymous_voting: form.anonymousVoting,
  };
  return (
    <div className="poll">
      <PollFields
        draft={draft}
        onChange={(changed) => {
          dispatch(pollSidebar.updateQuestion(changed.question));
          // Drops the ids again, since the slice keeps only the texts.
          dispatch(pollSidebar.updateAnswers(changed.answers.map(({ answer }) => answer)));
          dispatch(pollSidebar.updateShowEveryoneResults(changed.show_everyone_results));
          dispatch(pollSidebar.updateAnonymousVoting(changed.anonymous_voting));
        }}
      />
      {form.launchClicked ? (
        <Loading />
      ) : (
        <p className="line">
          <Button disabled={!isComplete(draft)} onClick={() => void PollActions.start()}>
            <Text id="button_bar.start_poll" />
          </Button>
          <Button look="clear" icon="trash" onClick={() => dispatch(pollSidebar.resetQuestionAndAnswers())}>
            <Text id="schedule.poll.delete_poll" />
          </Button>
        </p>
      )}
    </div>
  );
}
