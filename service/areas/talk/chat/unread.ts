import type { Service } from '../../../ground/service';
import type { Visit } from '../../calls/meetings/visits';
import type { Account } from '../../people/accounts/Account';
import { countUnread } from './messages';
import { findRoom, isMember } from './rooms';

/** The rooms of a company whose messages come to this account. */
export const teamRooms = ({ data }: Service, account: Account) =>
  data.chat.rooms.flatMap((team) => {
    const room = team.organization_id !== undefined && { id: team.id, team };
    return room && isMember(room, account) ? room : [];
  });

/** How many messages wait for this account in each room of its company. */
export const unreadInTeam = (service: Service, account: Account) =>
  Object.fromEntries(
    teamRooms(service, account).map((room) => [room.id, countUnread(service, room, account)]),
  );

/** The same in the rooms of their meeting. */
export function unreadInMeeting(service: Service, reader: Visit) {
  const { meeting } = reader;
  const own = service.data.chat.rooms.filter((room) => room.conference_call_id === meeting.id);
  return Object.fromEntries(
    [meeting, ...own].flatMap(({ id }) => {
      const room = findRoom(service, id);
      return room && isMember(room, reader) ? [[id, countUnread(service, room, reader)]] : [];
    }),
  );
}
