/*
 * Draws the start page of the chat: a head with the sidebar toggle, an icon, a title and a
 * message. The message has two working buttons set into its text through the values dm_icon and
 * channel_icon, and these open the sections 'new' and 'channels' by way of openChatSection.
 */
import { IconButton } from '@/ui/button/IconButton';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { openChatSection } from '../roomAddress';
import { SidebarToggle } from './SidebarToggle';

/** Where nobody has written yet. */
export function ChatLanding() {
  // Gives the icon buttons their labels as values, while the visible texts are drawn by Text.
  const say = useMessage();
  return (
    <>
      <header className="talk__head on-phone">
        <SidebarToggle />
      </header>
      <div className="talk__begin">
        <Icon name="comments" size="large" />
        <h1 className="title">
          <Text id="dashboard.chat.landing.title" />
        </h1>
        <p>
          <Text
            id="dashboard.chat.landing.message"
            values={{
              dm_icon: (
                <IconButton
                  icon="compose"
                  size="small"
                  label={say('dashboard.chat.direct_messages.tooltip')}
                  onClick={() => openChatSection('new')}
                />
              ),
              channel_icon: (
                <IconButton
                  icon="add"
                  size="small"
                  label={say('dashboard.chat.channels.tooltip')}
                  onClick={() => openChatSection('channels')}
                />
              ),
            }}
          />
        </p>
      </div>
    </>
  );
}
