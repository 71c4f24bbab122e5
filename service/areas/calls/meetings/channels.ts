import { WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import type { ChannelDefinition } from '../../../ground/Cable';
import { Extensions } from '../../../ground/Extensions';
import type { Service } from '../../../ground/service';
import { comeBack, drop, waitTogether } from './attendance';
import { type Command, commands, moreCommands, obey } from './commands';
import { meetingByCode } from './findMeeting';
import { meetingDocument } from './meetingDocument';
import { channelsOf } from './openPages';
import { arrivals, hears, isValid, participantList, pushParticipants, viewersNews } from './pushes';
import { participantOf, type Visit, visitByToken } from './visits';

/** Other areas tell here what people have missed who connect, or do so again. */
export const missed = new Extensions<(visit: Visit) => { event: string } | undefined>();

/** Hosts see those whom they have turned away as long as these are there. */
function showTurnedAway(service: Service, { meeting, participant }: Visit) {
  if (participant.waiting_room_status === WaitingRoomStatus.DENIED)
    pushParticipants(service, meeting, [participant]);
}

/** The push connections of a meeting. Everybody is known by their participant token, or by their session. */
export function openChannels(service: Service): void {
  const { cable } = service;
  const byToken = ({ participant_token }: Record<string, unknown>) =>
    visitByToken(service, participant_token);
  const updateClients = cable.channel('UpdateClientsChannel', {
    admit: byToken,
    joined: ({ who, push }) => {
      const { meeting } = who;
      // whoever was cut off has to learn what has changed meanwhile: mode, lock, that a room beside the meeting closed
      if (!meeting.breakout && !isValid(who)) return;
      const content = { ...meetingDocument(service, meeting), participant: null };
      push({ name: 'update_meeting', attributes: null, content });
    },
  });

  let performs: ChannelDefinition<Visit>['performs'];
  const participants = cable.channel<Visit>('ParticipantsChannel', {
    admit: byToken,
    joined: ({ who, params, push }) => {
      comeBack(service, who);
      showTurnedAway(service, who);
      push(participantList(service, who, Boolean(params.only_self)));
      for (const greet of arrivals.of(service)) greet(who, push);
    },
    left: ({ who, channel }) => {
      const isElsewhere = [...channel.subscribers].some(
        (other) =>
          (other.who.participant === who.participant && other.who.number === who.number) ||
          waitTogether(other.who, who),
      );
      if (!isElsewhere) drop(who);
      showTurnedAway(service, who);
    },
    // The commands are read when the first page asks: by then all areas have added theirs.
    get performs() {
      performs ??= Object.fromEntries(
        [commands, ...moreCommands.of(service)]
          .flatMap(Object.entries<Command>)
          .map(([name, command]) => [
            name,
            ({ who }: { who: Visit }, data: object) => obey(service, command, who, data),
          ]),
      );
      return performs;
    },
  });

  const conference = cable.channel<Visit>('ConferenceCallChannel', {
    admit: ({ pin, participant_token }, session) => {
      // a room beside a meeting has its access code too
      if (participant_token !== undefined) return visitByToken(service, participant_token);
      const meeting = meetingByCode(service, pin);
      const participant = meeting && participantOf(meeting, session);
      return meeting && participant && { meeting, participant, number: participant.visit };
    },
    // the stream may have begun, or ended, while they were cut off
    joined: ({ who, params, push }) => {
      if (params.livestream === true && isValid(who)) push(viewersNews(service, who.meeting));
      if (!hears(who)) return;
      for (const tell of missed.of(service)) {
        const message = tell(who);
        if (message) push(message);
      }
    },
  });
  Object.assign(channelsOf(service), { updateClients, participants, conference });
}
