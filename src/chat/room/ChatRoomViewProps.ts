import type { ChatMode, ChatRoomType } from '@/core/constants';
import type { ChatPartner } from '../messages/chatPayloads';
import type { ChatRoomMember } from '../rooms/ChatRoom';

export interface ChatRoomViewProps {
  readonly roomID: number;
  /** Only in team chat: "main" is a channel. */
  readonly roomType?: ChatRoomType | undefined;
  /** Whether the room's chat channel is connected. */
  readonly isConnected?: boolean;
  /** A meeting's room for two. */
  readonly privateRoom?: boolean;
  readonly chatMode?: ChatMode;
  readonly isChatAllowed?: boolean;
  /** Questions and answers, or a presentation: only moderators attach files. */
  readonly isRestrictedChat?: boolean;
  readonly isModerator?: boolean;
  readonly isLiveStream?: boolean;
  readonly isTeamChat?: boolean;
  readonly docshareEnabled?: boolean;
  readonly canPresentDocs?: boolean;
  readonly canShareMedia?: boolean;
  readonly currentParticipantId?: number | null | undefined;
  readonly currentPersonId?: number | undefined;
  readonly currentPersonName?: string | undefined;
  readonly currentAccountId?: number | undefined;
  /** The other one in a room for two; null in the meeting's room of all. */
  readonly privateChatParticipant?: ChatPartner | null | undefined;
  /** The members of a team room. */
  readonly chatParticipants?: readonly Pick<ChatRoomMember, 'id'>[];
  /** Whether the live stream's page asks people for something else before they can write. */
  readonly interceptChat?: boolean;
  readonly disableAutoFocus?: boolean;
}
