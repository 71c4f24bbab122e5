/*
 * Draws a command as an icon button for one participant. Without a look from useCommand nothing is
 * drawn; a command that isn't possible just now is shown disabled. The label serves where there is
 * no tooltip.
 */
import { type Command, useCommand } from '@/meeting/commands';
import { IconButton } from '@/ui/button/IconButton';
import { useMessage } from '@/ui/text';

/** A command on somebody as a glyph in their line. */
export function CommandIcon({ command, subject }: { command: Command<number>; subject: number }) {
  const say = useMessage();
  const look = useCommand(command, subject);
  return (
    look && (
      <IconButton
        icon={look.icon}
        label={say(look.tooltip ?? look.label)}
        disabled={!look.isPossible}
        onClick={() => command.press(subject)}
      />
    )
  );
}
