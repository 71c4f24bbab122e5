import { WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import type { Service } from '../../../ground/service';
import { isOver, type Meeting } from '../meetings/Meeting';
import { moreMeetingFields } from '../meetings/meetingDocument';
import { isModerator, isOwnTelephone } from '../meetings/Participant';
import { moreParticipantFields } from '../meetings/participantDocument';
import { belongsTo, isInside, isRoom, type Room, regularRooms, roomsOf } from './rooms';

/** In place of a room's number: back to the meeting. */
const BACK = -1;

const primaryOf = ({ data }: Service, { breakout }: Room): Meeting | undefined =>
  data.meetings.find(({ id }) => id === breakout.primary_id);

const secondsTo = (time: number) => Math.max(0, Math.ceil((time - Date.now()) / 1000));
const closing = (rooms: readonly Room[]) => {
  const ends = rooms.flatMap(({ breakout }) => breakout.closes_at ?? []);
  return {
    breakout_closing: ends.length > 0,
    breakout_closes_in: ends.length > 0 ? secondsTo(Math.max(...ends)) : null,
  };
};

/** What pages learn of rooms: where one is, where one is asked to, and whether the rooms close. */
export function addFields(): void {
  moreMeetingFields.add((service, meeting) => {
    if (isRoom(meeting)) {
      const { primary_id, kind } = meeting.breakout;
      const primary = primaryOf(service, meeting);
      return {
        is_breakout: true,
        primary_conference_call_id: primary_id,
        primary_path: `/conf/call/${meeting.access_code}`,
        is_instant_breakout: kind !== 'regular',
        is_waiting_room_breakout: kind === 'waiting',
        ...closing([meeting]),
        // with the meeting itself its rooms are over for good: there is nothing to go back to
        breakout_closed: isOver(meeting) && primary !== undefined && !isOver(primary),
      };
    }
    const rooms = roomsOf(service, meeting);
    if (!rooms) return {};
    const regular = regularRooms(service, meeting);
    return {
      regular_breakout_open: regular.length > 0,
      instant_breakout_open: rooms.length > regular.length,
      ...closing(regular),
    };
  });

  moreParticipantFields.add((service, meeting, participant) => {
    const { person_id, role, recorder } = participant;
    if (isRoom(meeting)) {
      const primary = primaryOf(service, meeting);
      // With the meeting itself everything ends: nobody is sent anywhere. The recorder stays where it films.
      if (!primary || isOver(primary) || recorder)
        return { new_breakout_invitation_conference_call_id: null };
      const own = regularRooms(service, primary).find((room) => belongsTo(room, person_id));
      const goesBack = meeting.breakout.sends_back || isOver(meeting) || !belongsTo(meeting, person_id);
      const next = own && own !== meeting && !own.breakout.sends_back ? own.id : BACK;
      return {
        breakout_invitation_conference_call_id: meeting.id,
        new_breakout_invitation_conference_call_id: goesBack && !isModerator({ role }) ? next : null,
      };
    }
    const rooms = roomsOf(service, meeting);
    // somebody's telephone stays where it is
    if (!rooms || isOwnTelephone(participant)) return {};
    const open = rooms.filter(({ breakout }) => !breakout.sends_back);
    const invited = (isInstant: boolean) =>
      open.find((room) => (room.breakout.kind !== 'regular') === isInstant && belongsTo(room, person_id));
    const twin = rooms.find((room) => isInside(room, person_id));
    return {
      breakout_invitation_conference_call_id: invited(false)?.id ?? null,
      breakout_invitation_name: invited(false)?.subject ?? null,
      instant_breakout_invitation: invited(true)?.id ?? null,
      twin_in_breakout: twin !== undefined,
      // of the two who talk there only one waits to be let in
      twin_in_waiting_room_breakout:
        twin?.breakout.kind === 'waiting' && participant.waiting_room_status === WaitingRoomStatus.WAITING,
    };
  });
}
