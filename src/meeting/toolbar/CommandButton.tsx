/*
 * Draws a command from its look, or nothing while it has none, and presses it with the same
 * subject the look was asked for.
 */
import { type Command, useCommand } from '@/meeting/commands';
import { ButtonBarItem } from '@/ui/control-bar';

/** A command as it stands in the bar. */
export function CommandButton<S = void>({ command, subject }: { command: Command<S>; subject?: S }) {
  const look = useCommand(command, subject as S);
  if (!look) return null;
  const { isPossible, ...shown } = look;
  return <ButtonBarItem {...shown} disabled={!isPossible} onClick={() => command.press(subject as S)} />;
}
