/*
 * Holds the unsaved text of one poll and hands it over only on Save, which needs a complete
 * question and drops blank options. Cancel merely tells the caller, who has to take the editor
 * away.
 */
import { useState } from 'react';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';
import { PollFields } from './PollFields';
import { isComplete, type PollQuestion, withoutBlanks } from './PollQuestion';

type Props = { poll: PollQuestion; onSave: (poll: PollQuestion) => void; onCancel: () => void };

/** Changes a copy of a poll, until it is saved. */
export function PollEditor({ poll, onSave, onCancel }: Props) {
  // Read at the first render only: a poll that changes later doesn't overwrite the draft.
  const [draft, setDraft] = useState(poll);
  return (
    <div className="poll">
      <PollFields draft={draft} onChange={(changes) => setDraft({ ...draft, ...changes })} />
      <p className="line">
        <Button
          id="save"
          look="secondary"
          disabled={!isComplete(draft)}
          onClick={() => onSave(withoutBlanks(draft))}
        >
          <Text id="buttons.save" />
        </Button>
        <Button id="cancel" look="tertiary" onClick={onCancel}>
          <Text id="buttons.cancel" />
        </Button>
      </p>
    </div>
  );
}
