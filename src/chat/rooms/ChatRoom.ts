import type { ChatRoomType } from '@/core/constants';

export interface ChatRoomMember {
  /** The account. */
  readonly id: number;
  readonly name: string;
  readonly picture_url?: string | null;
}

/** A room of team chat: a conversation, or a channel when it has a `slug`. */
export interface ChatRoom {
  readonly id: number;
  readonly room_type: ChatRoomType;
  readonly slug?: string | null;
  readonly description?: string | null;
  readonly accounts: readonly ChatRoomMember[];
  readonly organization_id?: number;
  /** Sent when a room is made or changed. */
  readonly account_ids?: readonly number[];
}

/** 0 offline, 1 online, 2 away, 3 notifications paused; any other stands for 1. */
export type PresenceCode = 0 | 1 | 2 | 3;

/** A person whom the viewer can write to in team chat. */
export interface ChatParticipant {
  readonly id?: number;
  readonly account_id: number;
  readonly person_id: number;
  readonly name: string;
  readonly email: string;
  readonly tz: string;
  readonly picture_url?: string | null;
  readonly user_presence: { readonly details: PresenceCode };
}
