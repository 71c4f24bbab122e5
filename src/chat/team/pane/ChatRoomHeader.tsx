/*
 * Draws the head of the open room, with its name, description, a warning about notifications and a
 * button for meetings. A room with a slug gets a name that can be pressed: members reach the
 * editing dialog, others ChannelModal. A room without one shows its participants' names as plain
 * text.
 */
import { useAccount } from '@/ui/contexts';
import { Icon } from '@/ui/icon/Icon';
import { late } from '@/ui/loading/late';
import { ModalActions } from '@/ui/modal';
import { useMessage } from '@/ui/text';
import type { ChatRoom } from '../../rooms/ChatRoom';
import { chatRooms } from '../../rooms/chatRooms';
import { ChannelModal } from '../channels/ChannelModal';
import { useOwnRoomName } from '../useOwnRoomName';
import { NotificationsWarning } from './NotificationsWarning';
import { SidebarToggle } from './SidebarToggle';
import { StartMeetingButton } from './StartMeetingButton';

/**
 * The dynamic import lets the dialog's code load apart from the header's; a static import of the
 * same module here would undo that.
 */
const EditChannelModal = late(async () => (await import('../channels/EditChannelModal')).EditChannelModal);

/** The room's name, which names the window too; a channel's opens what can be changed about it. */
export function ChatRoomHeader({ room }: { room: ChatRoom }) {
  const say = useMessage();
  const { id } = useAccount();
  const own = useOwnRoomName();
  const { slug, accounts, description } = room;
  // While the own id is undefined no account matches, so the person is treated as a non-member.
  const isMember = accounts.some((account) => account.id === id);
  // An empty slug counts as none, just as in the heading below.
  const name = slug ? `# ${slug}` : chatRooms.getListOfNames(accounts, id, own);
  return (
    <header className="talk__head">
      <title>{name}</title>
      <SidebarToggle />
      <h1 className="title fs-exclude">
        {slug ? (
          <button
            type="button"
            className="talk__name"
            title={isMember ? say('chat.tab.edit_channel') : undefined}
            onClick={() =>
              ModalActions.show(
                isMember ? <EditChannelModal channel={room} /> : <ChannelModal channel={room} />,
              )
            }
          >
            <span>{name}</span>
            <Icon name="chevron-down" size="small" />
          </button>
        ) : (
          name
        )}
      </h1>
      <p className="talk__about small quiet">{description}</p>
      <NotificationsWarning />
      <StartMeetingButton room={room} />
    </header>
  );
}
