/*
 * Draws a command as a link, or nothing without a look. NoInfer lets the command alone settle the
 * type S, so an unfitting subject is a type error.
 */
import { type Command, useCommand } from '@/meeting/commands';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';

/** A command as quiet words among others. */
export function CommandLink<S>({ command, subject }: { command: Command<S>; subject: NoInfer<S> }) {
  const look = useCommand(command, subject);
  return (
    look && (
      <Link disabled={!look.isPossible} onClick={() => command.press(subject)}>
        <Text id={look.label} />
      </Link>
    )
  );
}
