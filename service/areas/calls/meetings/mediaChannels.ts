/*
 * Opens three push channels, to which a visitor is admitted by the participant token they send.
 * The first spreads who is speaking and remembers the last speaker of a meeting for newcomers. The
 * second hands its subscriber a signed address for media statistics. The third carries a report
 * about a film to the person it concerns. Speaker news and film reports go only between visits
 * that hear the same meeting.
 */
import { z } from 'zod';
import type { Channel } from '../../../ground/Cable';
import type { Service } from '../../../ground/service';
import { hears } from './pushes';
import { type Visit, visitByToken } from './visits';

const Feed = z.object({ participant_id: z.number() });

/** The push connections about what is heard and seen: who speaks, whose film arrives. */
export function openMediaChannels(service: Service): void {
  const { cable } = service;
  const byToken = ({ participant_token }: Record<string, unknown>) =>
    visitByToken(service, participant_token);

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
        // Muted people cannot claim to speak. The recorder may be muted, as it reports the voices
        // of others.
        if (!hears(who) || participant.inside === 0 || (participant.muted && !participant.recorder))
          return false;
        // Only the recorder speaks of others. The clocks of the clients differ: ours counts.
        const id = participant.recorder ? Feed.parse(data).participant_id : participant.id;
        const time_stamp = Date.now();
        const speaker = { participant_id: id, time_stamp, created_at: new Date(time_stamp).toISOString() };
        // The map holds its meetings weakly, so an entry goes with its meeting and needs no
        // clearing.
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
    ({ who, channel }: { who: Visit; channel: Pick<Channel<Visit>, 'push'> }, data: object) => {
      // The id received names who is to get the report; what is pushed on carries the sender's id
      // instead.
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
}
