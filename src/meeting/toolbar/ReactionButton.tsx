/*
 * Draws the reaction button and a menu with one entry for each sign; picking one sends it through
 * the sendReaction command.
 */
import { REACTIONS, ReactionPicture, useReactionName } from '@/chat';
import { sendReaction, useCommand } from '@/meeting/commands';
import { ButtonBarItem } from '@/ui/control-bar';
import { Menu, MenuItem } from '@/ui/menu';
import { PopoverAnchor } from '@/ui/popover';
import './reaction-button.css';

/** Offers the signs that can be given. */
export function ReactionButton() {
  const nameOf = useReactionName();
  // No sign is chosen yet, so the look is asked for without a subject. The sign itself is only
  // handed over when an entry is pressed.
  const look = useCommand(sendReaction, undefined);
  if (!look) return null;
  return (
    <PopoverAnchor placement="top">
      <ButtonBarItem className="reaction-button" icon={look.icon} label={look.label} />
      <Menu kind="signs">
        {REACTIONS.map(([name, sign]) => (
          <MenuItem
            key={name}
            textValue={nameOf(sign)}
            aria-label={nameOf(sign)}
            onAction={() => sendReaction.press(sign)}
          >
            <ReactionPicture sign={sign} />
          </MenuItem>
        ))}
      </Menu>
    </PopoverAnchor>
  );
}
