/*
 * Shows whether the meeting is locked, with a button that switches it. The heading follows
 * `ConferenceCall`, while the icon, the button's words and whether it can be pressed come from the
 * `toggleLock` command.
 */
import { useStore } from '@/core/dispatcher';
import { toggleLock, useCommand } from '@/meeting/commands';
import { ConferenceCall } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import './lock-controls.css';

/** Whether anybody else may come in, for those who decide it. */
export function LockControls() {
  const look = useCommand(toggleLock);
  const isLocked = useStore(ConferenceCall, ConferenceCall.isLocked);
  // Without a look there are no controls at all. The return stands after both hooks, since React
  // needs the same hooks in each render.
  if (!look) return null;
  return (
    <div className="lock-controls">
      <Icon name={look.icon} />
      <b className="strong" role="status">
        <Text id={isLocked ? 'lock_controls.locked.heading' : 'lock_controls.unlocked.heading'} />
      </b>
      <Button look="tertiary" size="small" disabled={!look.isPossible} onClick={() => toggleLock.press()}>
        <Text id={look.label} />
      </Button>
    </div>
  );
}
