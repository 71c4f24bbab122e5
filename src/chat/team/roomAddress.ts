import { Paths } from '@/core/constants';
import { RequestHelper } from '@/core/requests';
import { DashboardActions } from '@/session/dashboard';
import type { ChatRoom } from '../rooms/ChatRoom';

export type ChatSection = 'new' | 'channels';

/** A name of digits alone would be another room's number: such a channel goes by its own. */
export const roomAddress = ({ id, slug }: Pick<ChatRoom, 'id' | 'slug'>): string =>
  `${Paths.CHAT}/room/${slug && /[^\d]/.test(slug) ? slug : id}`;

export const findRoom = (rooms: readonly ChatRoom[], name: string | undefined): ChatRoom | undefined =>
  name === undefined
    ? undefined
    : (rooms.find(({ id }) => String(id) === name) ?? rooms.find(({ slug }) => slug === name));

/** The list of rooms, which covers the rest of a phone's page, steps back unless it is wanted. */
export function openRoom(room: Pick<ChatRoom, 'id' | 'slug'>, openSidebar = false): void {
  DashboardActions.toggleSidebar(openSidebar);
  RequestHelper.navigate(roomAddress(room));
}
export const openRoomById = (id: number): void => openRoom({ id });

export function openChatSection(section: ChatSection): void {
  DashboardActions.toggleSidebar(false);
  RequestHelper.navigate(`${Paths.CHAT}/${section}`);
}
