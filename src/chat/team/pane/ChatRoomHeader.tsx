import { useAccount } from '@/ui/contexts';
import { Icon } from '@/ui/icon/Icon';
import { ModalActions } from '@/ui/modal';
import { useMessage } from '@/ui/text';
import type { ChatRoom } from '../../rooms/ChatRoom';
import { chatRooms } from '../../rooms/chatRooms';
import { EditChannelModal } from '../channels/EditChannelModal';
import { useOwnRoomName } from '../useOwnRoomName';
import { NotificationsWarning } from './NotificationsWarning';
import { SidebarToggle } from './SidebarToggle';
import { StartMeetingButton } from './StartMeetingButton';

/** A channel's name opens what can be changed about it. */
function RoomLabel({ room }: { room: ChatRoom }) {
  const say = useMessage();
  const { id } = useAccount();
  const own = useOwnRoomName();
  if (!room.slug) return chatRooms.getListOfNames(room.accounts, id, own);
  return (
    <button
      type="button"
      className="talk__name"
      title={say('chat.tab.edit_channel')}
      onClick={() => ModalActions.show(<EditChannelModal channel={room} />)}
    >
      <span># {room.slug}</span>
      <Icon name="chevron-down" size="small" />
    </button>
  );
}

export function ChatRoomHeader({ room }: { room: ChatRoom }) {
  return (
    <header className="talk__head">
      <SidebarToggle />
      <h1 className="title fs-exclude">
        <RoomLabel room={room} />
      </h1>
      <p className="talk__about small quiet">{room.description}</p>
      <NotificationsWarning />
      <StartMeetingButton room={room} />
    </header>
  );
}
