/*
 * Draws the bar with microphone, camera, hand and leave. The first three are commands: useCommand
 * supplies the current look of each, and a press goes back to the same command, so no state is
 * kept here. The empty groups on both sides leave the controls in the middle one.
 */
import { useStore } from '@/core/dispatcher';
import { type Command, toggleAudio, toggleHand, toggleVideo, useCommand } from '@/meeting/commands';
import { ConferenceCall, ConferenceCallActions } from '@/meeting/state';
import { Control, ControlBar, ControlGroup } from '@/ui/control-bar';
import { Text, useMessage } from '@/ui/text';

function Item({ command }: { command: Command }) {
  const say = useMessage();
  const look = useCommand(command);
  // A command without a look has no button at all, whereas one that is merely not possible now
  // stays visible but disabled.
  if (!look) return null;
  return (
    <Control
      icon={look.icon}
      state={look.state}
      label={<Text id={look.label} />}
      title={look.tooltip && say(look.tooltip)}
      aria-label={look.tooltip && say(look.tooltip)}
      disabled={!look.isPossible}
      onClick={() => command.press()}
    />
  );
}

function Hand({ ownId }: { ownId: number }) {
  // The hand belongs to a participant, so the same id goes into the look and into the press;
  // otherwise the button could show one person and act on another.
  const look = useCommand(toggleHand, ownId);
  if (!look) return null;
  return (
    <Control
      icon={look.icon}
      state={look.state}
      label={<Text id={look.label} />}
      onClick={() => toggleHand.press(ownId)}
    />
  );
}

/** The controls that nobody can do without. */
export function BasicControls() {
  const subject = useStore(ConferenceCall, () => ConferenceCall.get('subject'));
  // Compared with undefined further down, so an id of 0 would still get its hand button.
  const ownId = useStore(ConferenceCall, ConferenceCall.getParticipantId);
  return (
    <ControlBar label={subject ?? ''}>
      <ControlGroup />
      <ControlGroup>
        <Item command={toggleAudio} />
        <Item command={toggleVideo} />
        {ownId !== undefined && <Hand ownId={ownId} />}
        <Control
          icon="phone-hangup"
          state="leave"
          label={<Text id="waiting_room.leave" />}
          onClick={ConferenceCallActions.exit}
        />
      </ControlGroup>
      <ControlGroup />
    </ControlBar>
  );
}
