import { ChatRoomType } from '@/core/constants';
import { IconButton } from '@/ui/button/IconButton';
import { useAccount } from '@/ui/contexts';
import { ModalActions } from '@/ui/modal';
import { useMessage } from '@/ui/text';
import type { ChatRoom } from '../../rooms/ChatRoom';
import { StartMeetingModal } from './StartMeetingModal';
import { useChatMeetingStarter } from './useChatMeetingStarter';

/** Calls the one other person at once; several are asked for a subject first. */
export function StartMeetingButton({ room }: { room: ChatRoom }) {
  const say = useMessage();
  const { id: ownId, person } = useAccount();
  const { id, room_type, accounts } = room;
  const { isProcessing, createMeeting } = useChatMeetingStarter(ModalActions.hide, () =>
    ModalActions.show(<StartMeetingModal room={room} hasFailed />),
  );
  // The service lets nobody call the people of a channel who is only looking into it.
  const isMember = accounts.some((account) => account.id === ownId);
  const start = () => {
    if (room_type !== ChatRoomType.PRIVATE_CHAT || accounts.length !== 2)
      return ModalActions.show(<StartMeetingModal room={room} />);
    const them = accounts.find((account) => account.id !== ownId)?.name ?? '';
    const names = { self: person?.name ?? '', them };
    createMeeting(id, say('dashboard.chat.start_conference_modal.default_subject', names));
  };
  return (
    <IconButton
      icon="video-camera"
      label={say('dashboard.chat.chat_room_header.start_a_conference')}
      disabled={isProcessing || accounts.length < 2 || !isMember}
      onClick={start}
    />
  );
}
