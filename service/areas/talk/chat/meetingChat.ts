/*
 * Gives two participants of a meeting a chat room of their own. A subscriber first gets an index
 * of the rooms they are already in, and later a push for each room that is opened with them. Rooms
 * are records in the chat data, tied to the meeting by its id, and the end of the meeting clears
 * them together with their messages and read marks.
 */
import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { meetingEnds } from '../../calls/meetings/attendance';
import { hears, isValid } from '../../calls/meetings/pushes';
import { type Visit, visitByToken } from '../../calls/meetings/visits';
import type { ChatRoomRecord } from './ChatRoom';
import { mayBePrivate } from './rooms';

/**
 * Exactly one id, that of the other person: the caller's own is added from the subscription and
 * can't be chosen.
 */
const NewRoom = z.object({ participant_ids: z.array(z.number()).length(1) });

const roomDocument = ({ id, room_type, participant_ids }: ChatRoomRecord) => ({
  id,
  room_type,
  participant_ids,
});

/** The rooms that two people of a meeting have for themselves. They go with the meeting. */
export function openPrivateRooms(service: Service): void {
  const { cable, data, tables } = service;
  const isIn = (room: ChatRoomRecord, { meeting, participant }: Visit) =>
    room.conference_call_id === meeting.id && room.participant_ids!.includes(participant.id);

  cable.channel<Visit>('ConferenceChatRoomsChannel', {
    admit: ({ participant_token }) => visitByToken(service, participant_token),
    joined: ({ who, push }) => {
      const records = data.chat.rooms.filter((room) => isIn(room, who)).map(roomDocument);
      push({ event: 'INDEX', records });
    },
    performs: {
      create_room: ({ who, channel }, sent) => {
        const { meeting, participant } = who;
        const [other] = NewRoom.parse(sent).participant_ids as [number];
        const participant_ids = [participant.id, other];
        if (
          !hears(who) ||
          other === participant.id ||
          !meeting.participants.some(({ id }) => id === other) ||
          !mayBePrivate(meeting, participant_ids)
        )
          throw new Refusal(403, 'Private chat is not allowed here.');
        // Finds the room whichever of the two opened it: one made by 7 for 9 also turns up when 9
        // asks for 7, so a pair doesn't get a second one. This relies on the refusal of one's own
        // id above, for with that id any room of the caller would match.
        let room = data.chat.rooms.find((one) => isIn(one, who) && one.participant_ids!.includes(other));
        if (!room) {
          room = {
            id: service.newId(),
            room_type: 'private_chat',
            conference_call_id: meeting.id,
            participant_ids,
          };
          data.chat.rooms.push(room);
        }
        const record = roomDocument(room);
        // Also pushed when the room was there already, so asking again brings the record once
        // more. Both members get it, on all their valid subscriptions.
        channel.push({ event: 'CREATE', record }, (visit) => isValid(visit) && isIn(room, visit));
      },
    },
  });

  meetingEnds.of(service).add(({ id }) => {
    const ended = data.chat.rooms.filter((room) => room.conference_call_id === id);
    // The ids are taken before the records go, since messages and marks are found by them. The
    // room of the whole meeting needs no record, so its messages aren't selected here.
    const chat_room_id = ended.map((room) => room.id);
    tables.messages.remove({ chat_room_id });
    tables.readMarks.remove({ chat_room_id });
    data.chat.rooms = data.chat.rooms.filter((room) => !ended.includes(room));
  });
}
