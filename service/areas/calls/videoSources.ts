import { z } from 'zod';
import { FeatureType } from '../../../src/core/constants/featureTypes';
import { defineArea } from '../../ground/area';
import { touch } from '../../ground/Memory';
import { featureRules } from '../people/features';
import type { Meeting } from './meetings/Meeting';
import { isModerator } from './meetings/Participant';
import { hears } from './meetings/pushes';
import { type Visit, visitByToken } from './meetings/visits';

/** A place of a camera in rooms that send several at once. */
interface VideoSource {
  id: number;
  /** The source's slot in the composed picture. */
  position: number;
  display_name: string;
  /** Finds the camera by its name, so that nobody has to choose it. */
  device_label_regex: string | null;
  aspect_ratio: number;
  flip_x: boolean;
  flip_y: boolean;
}

declare module '../../ground/area' {
  interface Data {
    videoSources: {
      /** Accounts whose meetings are held in a room with several cameras. */
      hosts: number[];
      sources: VideoSource[];
    };
  }
}
declare module './meetings/Meeting' {
  interface Meeting {
    /** The sources that moderators have taken out of the picture. */
    hidden_sources?: number[];
  }
}

const Choice = z.object({
  video_sources: z.array(z.object({ id: z.number(), broadcast: z.boolean() })).max(100),
});

/** The cameras of a room, and which of them everybody sees. */
export default defineArea({
  name: 'videoSources',
  seed: () => ({ hosts: [], sources: [] }),
  start(service) {
    const { data, cable } = service;
    const list = ({ hidden_sources = [] }: Meeting) => ({
      event: 'ALL',
      records: data.videoSources.sources.map(({ device_label_regex, aspect_ratio, ...rest }) => ({
        ...rest,
        device_label_regex_as_regex: device_label_regex,
        numeric_aspect_ratio: aspect_ratio,
        broadcast: !hidden_sources.includes(rest.id),
      })),
    });

    featureRules.of(service).add((features, { meeting }) => {
      if (meeting && data.videoSources.hosts.includes(meeting.organizer_id))
        features.set(FeatureType.MULTI_CAMERA, undefined);
    });

    const channel = cable.channel<Visit>('VideoSourcesChannel', {
      admit: ({ participant_token }) => visitByToken(service, participant_token),
      // also to whoever waits at the door: they choose their cameras there
      joined: ({ who, push }) => push(list(who.meeting)),
      performs: {
        update({ who }, sent) {
          const { video_sources } = Choice.parse(sent);
          const { meeting, participant } = who;
          if (!hears(who) || !isModerator(participant)) return false;
          const chosen = new Map(video_sources.map(({ id, broadcast }) => [id, broadcast]));
          const isHidden = (id: number) => !(chosen.get(id) ?? !meeting.hidden_sources?.includes(id));
          meeting.hidden_sources = data.videoSources.sources.map(({ id }) => id).filter(isHidden);
          touch(meeting);
          channel.push(list(meeting), (other) => other.meeting === meeting);
          return true;
        },
      },
    });
  },
});
