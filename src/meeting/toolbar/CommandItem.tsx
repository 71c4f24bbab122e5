import { type Command, useCommand } from '@/meeting/commands';
import { Badge } from '@/ui/badge/Badge';
import { MenuItem } from '@/ui/menu';
import { Text, useMessage } from '@/ui/text';

/** A command as it stands in a menu. */
export function CommandItem<S = void>({ command, subject }: { command: Command<S>; subject?: S }) {
  const say = useMessage();
  const look = useCommand(command, subject as S);
  if (!look) return null;
  const { icon, label, tooltip, isPossible, isDangerous, badge, count } = look;
  return (
    <MenuItem
      icon={icon}
      textValue={say(label)}
      disabled={!isPossible}
      danger={isDangerous}
      // a button explains itself when it is pointed at; here only what is impossible has to
      note={!isPossible && tooltip && <Text id={tooltip} />}
      end={badge === true ? <Badge kind="live">{null}</Badge> : badge || count || undefined}
      onAction={() => command.press(subject as S)}
    >
      <Text id={label} />
    </MenuItem>
  );
}
