/*
 * Draws the share button, which either acts at once or opens a menu of things to show. The looks
 * of three commands decide which: the screen alone needs no question, and neither does ending what
 * is already live.
 */
import { share, shareSecondCamera, useCommand } from '@/meeting/commands';
import { presentFiles } from '@/meeting/documents';
import { ButtonBarItem } from '@/ui/control-bar';
import { Menu, MenuItem } from '@/ui/menu';
import { PopoverAnchor } from '@/ui/popover';
import { Text, useMessage } from '@/ui/text';
import { CommandItem } from './CommandItem';

/** Begins and ends what the viewer shows. Where there is more than the screen, it asks what. */
export function CallShareButton() {
  const say = useMessage();
  const look = useCommand(share);
  const camera = useCommand(shareSecondCamera);
  const files = useCommand(presentFiles);
  if (!look) return null;
  const { isPossible, ...shown } = look;
  // One further source is enough, camera or files. While sharing is live this is false, so a click
  // goes straight to share.
  const hasChoice = isPossible && shown.state !== 'live' && (camera ?? files) !== undefined;
  return (
    <PopoverAnchor
      placement="top start"
      preventDefault={!hasChoice}
      onClick={() => {
        // With a choice the click only opens the menu, whose entries do the pressing.
        if (!hasChoice) share.press();
      }}
    >
      <ButtonBarItem {...shown} id="share-button" disabled={!isPossible} aria-haspopup={hasChoice} />
      <Menu>
        <MenuItem
          icon="desktop"
          textValue={say('share_button_popover.share_screen')}
          onAction={() => share.press()}
        >
          <Text id="share_button_popover.share_screen" />
        </MenuItem>
        <CommandItem command={presentFiles} />
        <CommandItem command={shareSecondCamera} />
      </Menu>
    </PopoverAnchor>
  );
}
