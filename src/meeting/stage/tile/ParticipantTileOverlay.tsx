import { type Command, tileCommands, useCommand } from '@/meeting/commands';
import { ParticipantIconButton } from '@/ui/avatar';

function Item({ command, participantId }: { command: Command<number>; participantId: number }) {
  const look = useCommand(command, participantId);
  if (!look) return null;
  return (
    <ParticipantIconButton
      iconName={look.icon}
      text={look.tooltip ?? look.label}
      isActive={look.state === 'hand'}
      isSelectable
      disabled={!look.isPossible}
      onClick={() => command.press(participantId)}
    />
  );
}

/** What can be done with somebody, in the corner of their picture. */
export const ParticipantTileOverlay = ({ participantId }: { participantId: number }) =>
  tileCommands.map((command, place) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the commands are always the same
    <Item key={place} command={command} participantId={participantId} />
  ));
