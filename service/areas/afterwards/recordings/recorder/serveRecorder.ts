import { z } from 'zod';
import { FeatureType } from '../../../../../src/core/constants/featureTypes';
import { StreamingTarget } from '../../../../../src/core/constants/recordings';
import { perService } from '../../../../ground/perService';
import { Refusal } from '../../../../ground/Refusal';
import type { Service } from '../../../../ground/service';
import { callEnds } from '../../../calls/meetings/attendance';
import { moreCommands } from '../../../calls/meetings/commands';
import type { Meeting } from '../../../calls/meetings/Meeting';
import { moreMeetingFields } from '../../../calls/meetings/meetingDocument';
import { pushMeeting } from '../../../calls/meetings/pushes';
import { type Features, featuresOf, notInPlan } from '../../../people/features';
import { findCompany } from '../../../people/organizations/Company';
import { hasBrowser } from './hiddenPages';
import { mendCutOff } from './mendCutOff';
import { Recorder } from './Recorder';
import { recordByItself } from './recordByItself';

/** The pictures that a recording shows beside the one on the stage. */
const Layout = z.object({
  record_gallery_mode_enabled: z.boolean(),
  record_speaker_mode_tiles: z.boolean(),
  record_stage_view: z.boolean(),
});

declare module '../../../calls/meetings/Meeting' {
  interface Meeting {
    /** What its hosts have chosen for this meeting, in place of the organizer's usual layout. */
    recording_layout?: z.infer<typeof Layout>;
  }
}

const Wish = z
  .object({
    type: z.enum(['audio', 'both']).default('both'),
    stream: z.boolean().default(false),
    streamTargets: z.array(z.enum(StreamingTarget)).max(4).default([]),
    streamOnly: z.boolean().default(false),
    transcribe: z.boolean().default(false),
  })
  .transform((wish) => ({ ...wish, streamOnly: wish.stream && wish.streamOnly }));

/** Beside a recording, or from a card of its own: the client offers either by itself. */
const mayStream = (features: Features) =>
  features.has(FeatureType.STREAMING) || features.has(FeatureType.STREAM_MODE);

const recorderOf = perService((service: Service) => new Recorder(service));

moreMeetingFields.add((service, meeting) => ({
  ...meeting.recording_layout,
  ...recorderOf(service).fields(meeting),
  recorder_missing: !hasBrowser(),
}));

/** Starting and stopping the recorder, and the door by which it comes in. */
export function serveRecorder(service: Service): void {
  const { http } = service;
  const recorder = recorderOf(service);

  const offers = (meeting: Meeting): Features =>
    featuresOf(service, {
      company: findCompany(service, meeting.organization_id),
      account: undefined,
      meeting,
    });

  moreCommands.of(service).add({
    start_recording: {
      right: 'moderator',
      run: ({ meeting, data: wished }) => {
        const features = offers(meeting);
        const asked = Wish.parse(wished);
        const wish = { ...asked, transcribe: asked.transcribe && features.has(FeatureType.TRANSCRIPTIONS) };
        const needed = [
          ...(wish.streamOnly ? [] : [FeatureType.RECORDING]),
          ...(wish.type === 'both' && !wish.streamOnly ? [FeatureType.RECORDING_VIDEO] : []),
        ];
        if (!needed.every((type) => features.has(type)) || (wish.stream && !mayStream(features)))
          throw notInPlan();
        recorder.start(meeting, wish);
      },
    },
    stop_recording: {
      right: 'moderator',
      run: ({ meeting }) => {
        recorder.stop(meeting).catch(console.error);
      },
    },
    update_recording_layout: {
      right: 'moderator',
      run: ({ meeting, data: layout }) => {
        meeting.recording_layout = Layout.parse(layout);
        pushMeeting(service, meeting);
      },
    },
  });
  const beginAgain = recordByItself(service, recorder, (meeting, wish) => {
    const features = offers(meeting);
    // what is only broadcast needs no recordings, but what lets people plan it: nobody sees a wish that isn't offered
    const isOffered = wish.streamOnly
      ? features.has(FeatureType.STREAM_MODE) || (meeting.is_webinar && mayStream(features))
      : features.has(FeatureType.RECORDING);
    if (!isOffered) return undefined;
    const type = wish.streamOnly || features.has(FeatureType.RECORDING_VIDEO) ? wish.type : 'audio';
    // where sound alone can't be streamed, nobody is shown that it was asked for
    const isShown = type === 'both' || features.has(FeatureType.ORVIK_STREAMING);
    return {
      ...wish,
      type,
      stream: wish.stream && isShown && mayStream(features),
      transcribe: wish.transcribe && features.has(FeatureType.TRANSCRIPTIONS),
    };
  });
  callEnds.of(service).add((meeting) => {
    recorder.stop(meeting).catch(console.error);
  });

  // The recorder's browser comes by this address, once; its session is the recorder from then on.
  http.get<{ Params: { token: string } }>(
    '/recorder/:token',
    { config: { page: true } },
    (request, reply) => {
      const { token } = request.params;
      service.sessions.open(request, reply);
      const meeting = recorder.admit(token, request.session.key);
      if (!meeting) throw new Refusal(403, 'This address is for the recorder alone.');
      const path = meeting.breakout ? `/breakout/${meeting.id}` : `/conf/call/${meeting.access_code}`;
      return reply.redirect(`${path}?recorder_token=${token}`);
    },
  );

  mendCutOff(service, beginAgain);
}
