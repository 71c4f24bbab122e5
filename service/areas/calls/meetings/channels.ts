import { z } from 'zod';
import { AdditionalSecurityType } from '../../../../src/core/constants/meetings';
import type { ChannelDefinition, Subscriber } from '../../../ground/Cable';
import { Extensions } from '../../../ground/Extensions';
import type { Service } from '../../../ground/service';
import { comeBack, drop, waitTogether } from './attendance';
import { type Command, commands, moreCommands, obey } from './commands';
import { meetingByCode } from './findMeeting';
import { meetingDocument } from './meetingDocument';
import { isModerator } from './Participant';
import {
  arrivals,
  channelsOf,
  hears,
  isValid,
  participantChanges,
  participantList,
  viewersNews,
} from './pushes';
import { participantOf, type Visit, visitByToken } from './visits';

const Feed = z.object({ participant_id: z.number() });

/** Other areas tell here what people have missed who connect, or do so again. */
export const missed = new Extensions<(visit: Visit) => { event: string } | undefined>();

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
    },
    // Read when the first page asks: by then all areas have added theirs.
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

  /** The last speaker of each meeting, for those who come in later. */
  const speakers = new WeakMap<
    Visit['meeting'],
    { participant_id: number; time_stamp: number; created_at: string }
  >();
  cable.channel<Visit>('SpeakerEventsChannel', {
    admit: byToken,
    joined: ({ who, push }) => {
      const speaker = speakers.get(who.meeting);
      if (speaker && hears(who)) push({ ...speaker, sync_only: true });
    },
    performs: {
      set_speaker: ({ who, channel }, data) => {
        const { meeting, participant } = who;
        if (!hears(who) || participant.inside === 0 || (participant.muted && !participant.recorder))
          return false;
        // Only the recorder speaks of others. The clocks of the clients differ: ours counts.
        const id = participant.recorder ? Feed.parse(data).participant_id : participant.id;
        const time_stamp = Date.now();
        const speaker = { participant_id: id, time_stamp, created_at: new Date(time_stamp).toISOString() };
        speakers.set(meeting, speaker);
        channel.push({ ...speaker, sync_only: false }, (other) => other.meeting === meeting && hears(other));
        return false;
      },
    },
  });

  cable.channel<Visit>('ViewingParticipantsChannel', {
    admit: byToken,
    joined: ({ who, push }) =>
      push({
        event: 'stats_url',
        method: 'POST',
        url: `/media_statistics/${service.tokens.sign('media statistics', who.participant.id, 24 * 3600)}`,
      }),
  });

  const relay =
    (event: string) =>
    ({ who, channel }: { who: Visit; channel: { push: typeof participants.push } }, data: object) => {
      const { participant_id } = Feed.parse(data);
      if (!hears(who)) return false;
      channel.push(
        { event, participant_id: who.participant.id },
        (other) => other.meeting === who.meeting && other.participant.id === participant_id && hears(other),
      );
      return false;
    };
  cable.channel<Visit>('VideoWorkingChannel', {
    admit: byToken,
    performs: Object.fromEntries(
      ['video_working', 'video_not_working', 'content_not_starting'].map((event) => [event, relay(event)]),
    ),
  });

  // Moderators know everybody's passcode, all others their own.
  const passcodes = cable.channel<Visit>('UniquePasscodesChannel', {
    admit: (params) => {
      const visit = byToken(params);
      return visit && hears(visit) ? visit : undefined;
    },
    joined: tellPasscodes,
  });
  // somebody was invited meanwhile, or leads now
  participantChanges.of(service).add((meeting) => {
    if (meeting.additional_security_type !== AdditionalSecurityType.UNIQUE_PASSCODES) return;
    for (const subscriber of passcodes.subscribers)
      if (subscriber.who.meeting === meeting && hears(subscriber.who)) tellPasscodes(subscriber);
  });
}

/** What each page was last told. */
const toldPasscodes = new WeakMap<Subscriber<Visit>, string>();

function tellPasscodes(subscriber: Subscriber<Visit>): void {
  const { meeting, participant } = subscriber.who;
  const known = (isModerator(participant) ? meeting.participants : [participant]).flatMap(
    ({ id, name, passcode }) => (passcode ? { participant_id: id, name, passcode } : []),
  );
  const text = JSON.stringify(known);
  if (toldPasscodes.get(subscriber) === text) return;
  toldPasscodes.set(subscriber, text);
  subscriber.push(known);
}
