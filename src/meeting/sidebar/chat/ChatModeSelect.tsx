/*
 * Offers the chat modes in a menu behind an icon button and sends the chosen one to the service.
 * The tick follows the chatMode that is passed in and not the click, so it moves only when the
 * meeting's mode has really changed.
 */
import type { ChatMode } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { sayNoEffect } from '@/meeting/commands/participants/sayNoEffect';
import { ConferenceCallActions } from '@/meeting/state';
import { IconButton } from '@/ui/button/IconButton';
import { Menu, MenuItem, MenuSection } from '@/ui/menu';
import { PopoverAnchor } from '@/ui/popover';
import { Text, useMessage } from '@/ui/text';
import { chatModes } from './chatModes';

/** Who may write in the meeting, for its moderators to choose. */
export function ChatModeSelect({ chatMode }: { chatMode: ChatMode }) {
  const say = useMessage();
  // The modes are worked out from Features and listed again when those change.
  const modes = useStore(Features, chatModes);
  const label = say('aria-label.sidebar.chat_mode');
  const choose = async (chosen: string | undefined) => {
    // The menu hands back a plain string, or undefined if nothing is chosen. Looking it up among
    // the offered modes gives it its type and drops whatever isn't one of them.
    const mode = modes.find((one) => one === chosen);
    // A refusal arrives as an error in the result, so it has to be awaited before the viewer can
    // be told that nothing happened.
    if (mode && (await ConferenceCallActions.changeChatMode(mode)).error !== undefined) sayNoEffect();
  };
  return (
    <PopoverAnchor placement="bottom end">
      <IconButton id="chatMode" icon="sliders" label={label} />
      <Menu className="chat-mode">
        <MenuSection title={label} chosen={[chatMode]} onChoose={([chosen]) => void choose(chosen)}>
          {modes.map((mode) => (
            <MenuItem
              key={mode}
              id={mode}
              textValue={say(`participant_list.chat_mode.${mode}`)}
              note={<Text id={`participant_list.chat_mode.${mode}.description`} />}
            >
              <Text id={`participant_list.chat_mode.${mode}`} />
            </MenuItem>
          ))}
        </MenuSection>
      </Menu>
    </PopoverAnchor>
  );
}
