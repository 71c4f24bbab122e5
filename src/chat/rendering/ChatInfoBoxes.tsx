import { ChatRoomType } from '@/core/constants';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';
import { ListEntry } from './ListEntry';

/** What stands in a room beside its messages. All of it is part of the list. */
export const ChatListLoading = () => (
  <ListEntry className="chat__list--loading small quiet">
    <span>
      <Text id="chat.chat_list.loading" />
    </span>
  </ListEntry>
);

export const NoMessageInfo = () => (
  <ListEntry className="item--beginning quiet">
    <Text id="chat.info_box.no_message" />
  </ListEntry>
);

export const RoomBeginningInfo = ({ roomType }: { roomType?: ChatRoomType | undefined }) => (
  <ListEntry className="item--beginning small quiet">
    <Text
      id={
        roomType === ChatRoomType.MAIN
          ? 'chat.info_box.the_beginning.channel'
          : 'chat.info_box.the_beginning.dm'
      }
    />
  </ListEntry>
);

/** From here on it is new. */
export const NewSinceInfo = () => (
  <ListEntry className="item--new small">
    <Text id="chat.info_box.new_since" />
  </ListEntry>
);

/** Leads down to what has come in meanwhile. */
export const NewMessagesButton = ({ onClick }: { onClick: () => void }) => (
  <ListEntry className="item--new-message">
    <Button size="small" icon="arrow-alt-down" onClick={onClick}>
      <Text id="chat.info_box.new_messages" />
    </Button>
  </ListEntry>
);
