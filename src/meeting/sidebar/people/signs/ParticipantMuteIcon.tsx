/*
 * Draws a microphone by the person's own state and lets the toggleMute command decide whether it
 * is a plain sign or a button.
 */
import { toggleMute, useCommand } from '@/meeting/commands';
import type { ParticipantRecord } from '@/meeting/state';
import { ParticipantIconButton } from '@/ui/avatar';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

/** Whether somebody can be heard; whoever may changes it by a press. */
export function ParticipantMuteIcon({ participant }: { participant: ParticipantRecord }) {
  const say = useMessage();
  const look = useCommand(toggleMute, participant.id);
  // Off the call there is nothing to mute, but the empty span still stands in the icon's place.
  if (!participant.isOnCall) return <span className="people__still" />;
  const icon = participant.isMuted ? 'microphone-slash' : 'microphone';
  if (!look)
    return (
      <span className="people__still">
        <Icon
          name={icon}
          size="small"
          title={say(participant.isMuted ? 'participants.muted' : 'participants.unmuted')}
        />
      </span>
    );
  // A command that is offered but not possible now leaves a disabled button, with its tooltip as
  // the reason if it has one.
  return (
    <ParticipantIconButton
      iconName={icon}
      isSelectable
      disabled={!look.isPossible}
      text={look.tooltip ?? look.label}
      onClick={() => toggleMute.press(participant.id)}
    />
  );
}
