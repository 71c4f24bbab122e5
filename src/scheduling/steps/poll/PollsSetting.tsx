import { useEffect, useState } from 'react';
import { isComplete, NEW_POLL, PollView } from '@/meeting/polls';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';
import { SchedulingDetailsStore as Form, SchedulingDetailsActions, useSchedulingForm } from '../../details';
import { SettingPanel } from '../../wizard/SettingPanel';

/** Prepares the polls that can be launched in the meeting. */
export function PollsSetting({ close }: { close: () => void }) {
  const polls = useSchedulingForm().get('polls');
  const [isEditing, setEditing] = useState(false);
  // A poll has no number yet, and its words change: this names the place that it was given.
  const [keys, setKeys] = useState(() => polls.map((_, index) => index));
  // One that was never finished stays behind: the service would refuse the whole meeting.
  useEffect(
    () => () => {
      const left = Form.get('polls');
      if (!left.every(isComplete)) SchedulingDetailsActions.createNewPoll(left.filter(isComplete));
    },
    [],
  );
  const create = () => {
    setKeys([...keys, Math.max(-1, ...keys) + 1]);
    setEditing(true);
    SchedulingDetailsActions.createNewPoll(NEW_POLL);
  };
  return (
    <SettingPanel title="schedule.poll.title" close={close} canSave={!isEditing}>
      <p className="small quiet">
        <Text id="schedule.poll.description" />
      </p>
      {!polls.length && (
        <p className="strong">
          <Text id="schedule.poll.no_polls" />
        </p>
      )}
      <div>
        {polls.map((poll, index) => (
          <PollView
            key={keys[index]}
            poll={poll}
            pollIndex={index}
            pollCount={polls.length}
            isModerator
            editingPoll={isEditing}
            onEditingChange={setEditing}
            onPollSave={SchedulingDetailsActions.changeNewPoll}
            onPollDelete={(deleted, at) => {
              setKeys(keys.filter((_, place) => place !== at));
              SchedulingDetailsActions.deletePoll(deleted, at);
            }}
          />
        ))}
      </div>
      {!isEditing && (
        <Button look="tertiary" icon="add" onClick={create}>
          <Text id="schedule.poll.create_poll" />
        </Button>
      )}
    </SettingPanel>
  );
}
