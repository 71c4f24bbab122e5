/*
 * Picks one of four views in a fixed order: the form for a new poll, the running poll, a notice
 * that there are none, or the list of prepared and ended ones. Polls and the open form come from
 * the store, while the poll being edited is known only here. Changes go out through PollActions
 * and return as new store state, which may also come from another moderator.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { ParticipantStore } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { Empty } from '@/ui/empty/Empty';
import { Text } from '@/ui/text';
import { PollView } from '../PollView';
import { getEndedPolls, getPreparedPolls, getRunningPoll } from './activePoll';
import { LaunchedPollView } from './LaunchedPollView';
import { PollActions } from './PollActions';
import { getPollSidebar, pollSidebar } from './pollSidebar';
import { QuickPollForm } from './QuickPollForm';
import './live-polls.css';

/**
 * Selects the one flag instead of the whole sidebar state, so that typing in the form doesn't
 * render the panel anew with each letter.
 */
const getCreating = (state: Parameters<typeof getPollSidebar>[0]) => getPollSidebar(state).creatingPoll;

/** What a meeting is asked: the poll that runs, else those that are ready and those that are over. */
export function PollPanel() {
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  // The flag governs only the button for creating; polls that exist are shown without it.
  const hasPolls = useStore(Features, () => Features.enabled('FEATURE_FLAG_POLL'));
  const running = useShallowEqualSelector(getRunningPoll);
  const ended = useShallowEqualSelector(getEndedPolls);
  const all = useShallowEqualSelector(getPreparedPolls);
  // The selector hook comes first in the condition, so it runs for each role. Somebody who stops
  // being a moderator loses the form even if the flag is still set.
  const isCreating = useShallowEqualSelector(getCreating) && isModerator;
  const [editedId, setEdited] = useState<number | null>();
  // Emptied here for participants, so that the list and the check for an empty panel agree.
  const prepared = isModerator ? all : [];
  // another moderator may have deleted it meanwhile
  const isEditing = prepared.some(({ id }) => id === editedId);
  // The effect depends on the id rather than the poll, so a new vote count doesn't break off an
  // edit, but a poll that starts or ends does.
  const runningId = running?.id;
  // biome-ignore lint/correctness/useExhaustiveDependencies: what was being edited has gone from here
  useEffect(() => setEdited(undefined), [runningId, isModerator]);

  // The form goes before a running poll. PollNews lowers the flag when the running poll's id
  // changes, which lets a poll that has just begun come into view.
  if (isCreating)
    return (
      <div className="panel__body">
        <QuickPollForm />
      </div>
    );
  // The key gives each poll a fresh component, so a pressed answer or the choice about names isn't
  // carried over to the next one.
  if (running)
    return (
      <div className="panel__body">
        <LaunchedPollView key={running.id} poll={running} isModerator={isModerator} />
      </div>
    );
  // Left out while a poll is being edited. It is the main button only where no poll is listed
  // beside it.
  const create = isModerator && hasPolls && !isEditing && (
    <Button
      look={prepared.length + ended.length > 0 ? 'tertiary' : 'primary'}
      icon="add"
      onClick={() => sliceStore.dispatch(pollSidebar.updateCreatingPoll(true))}
    >
      <Text id="schedule.poll.create_poll" />
    </Button>
  );
  if (prepared.length + ended.length === 0)
    return (
      <div className="panel__body" id="noPollsCreatedYet">
        <Empty icon="poll-h" title={<Text id="button_bar.no_polls_created_yet" />}>
          {create}
        </Empty>
      </div>
    );
  // Each prepared poll is told that an edit is going on, not just the one being edited.
  return (
    <div className="panel__body polls">
      {prepared.map((poll, index) => (
        <PollView
          key={poll.id}
          poll={poll}
          pollIndex={index}
          pollCount={prepared.length}
          isModerator
          editingPoll={isEditing}
          onEditingChange={(next) => setEdited(next ? poll.id : undefined)}
          onPollSave={PollActions.save}
          onPollDelete={PollActions.delete}
          onLaunchClicked={PollActions.launch}
        />
      ))}
      {ended.map((poll) => (
        <LaunchedPollView key={poll.id} poll={poll} isModerator={isModerator} />
      ))}
      {create}
    </div>
  );
}
