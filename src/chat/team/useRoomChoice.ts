import { useEffect, useRef } from 'react';
import { useLocation, useMatch } from 'react-router';
import { Paths } from '@/core/constants';
import { RequestHelper } from '@/core/requests';
import { DashboardActions } from '@/session/dashboard';
import { PHONE_LAYOUT } from '@/ui/layout/breakpoints';
import type { ChatRoom } from '../rooms/ChatRoom';
import { keepLastRoom, lastRoom } from './lastRoom';
import { type ChatSection, findRoom, roomAddress } from './roomAddress';

interface Choice {
  readonly section: ChatSection | undefined;
  readonly room: ChatRoom | undefined;
}

/**
 * What the address names. Where it names nothing that there is, it becomes that of the last room, or of the first
 * channel that somebody is in; `isFixed` leaves that to the page around.
 */
export function useRoomChoice(
  rooms: readonly ChatRoom[],
  accountId: number | undefined,
  isFixed: boolean,
): Choice {
  const { pathname } = useLocation();
  const name = useMatch(`${Paths.CHAT}/room/:room`)?.params.room;
  const isNew = useMatch(`${Paths.CHAT}/new`) !== null;
  const isChannels = useMatch(`${Paths.CHAT}/channels`) !== null;
  const section = isNew ? 'new' : isChannels ? 'channels' : undefined;
  const room = findRoom(rooms, name);
  const roomId = room?.id;
  /** Whoever comes for the first time on a phone sees what there is. */
  const showsList = useRef(false);

  useEffect(() => {
    if (roomId !== undefined) keepLastRoom(accountId, roomId);
    if (roomId === undefined && !section) return;
    DashboardActions.toggleSidebar(showsList.current);
    showsList.current = false;
  }, [roomId, section, accountId]);

  useEffect(() => {
    // The viewer may have gone on already, to a place that isn't drawn yet.
    const isThere = RequestHelper.pathMatch(pathname.replace(/\/$/, ''), true);
    if (isFixed || section || rooms.length === 0 || !isThere) return;
    let chosen = room ?? rooms.find(({ id }) => id === lastRoom(accountId));
    if (!chosen) {
      chosen = rooms.find(({ slug, accounts }) => slug && accounts.some(({ id }) => id === accountId));
      showsList.current = chosen !== undefined && window.matchMedia(PHONE_LAYOUT).matches;
      // Before the room is drawn below it, which would count as reading.
      if (showsList.current) DashboardActions.toggleSidebar(true);
    }
    const address = chosen && roomAddress(chosen);
    // The address that was no room's must not lie in wait on the way back.
    if (address && address !== `${Paths.CHAT}/room/${name}`) RequestHelper.navigationReplace(address);
  }, [isFixed, section, rooms, room, name, accountId, pathname]);

  return { section, room };
}
