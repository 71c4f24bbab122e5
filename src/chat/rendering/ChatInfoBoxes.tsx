import { ChatRoomType } from '@/core/constants';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';

/** What stands in a room beside its messages. */
export const ChatListLoading = () => (
  <p className="chat__list--loading small quiet" role="status">
    <Text id="chat.chat_list.loading" />
  </p>
);

export const NoMessageInfo = () => (
  <p className="item--beginning quiet">
    <Text id="chat.info_box.no_message" />
  </p>
);

export const RoomBeginningInfo = ({ roomType }: { roomType?: ChatRoomType | undefined }) => (
  <p className="item--beginning small quiet">
    <Text
      id={
        roomType === ChatRoomType.MAIN
          ? 'chat.info_box.the_beginning.channel'
          : 'chat.info_box.the_beginning.dm'
      }
    />
  </p>
);

export const NewMessagesButton = ({ onClick }: { onClick: () => void }) => (
  <p className="item--new-message">
    <Button size="small" onClick={onClick}>
      <Text id="chat.info_box.new_messages" />
    </Button>
  </p>
);
