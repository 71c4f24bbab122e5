import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { ChatMode } from '../../../../src/core/constants/chats';
import { Extensions } from '../../../ground/Extensions';
import type { Service } from '../../../ground/service';
import { endEncryption } from '../signalling';
import { mediaRoom } from './attendance';
import { changeMode, Mode } from './changeMode';
import { leading } from './leading';
import { pushMeeting, pushToConference } from './pushes';

type ById = { Params: { id: string } };

const Settings = z.object({ chat: z.enum(ChatMode) }).partial();
const Spotlight = z.object({ participant_id: z.number() });
/** An empty one takes the number away. */
const Reference = z.object({
  reference_number: z
    .string()
    .trim()
    .max(50)
    .transform((number) => number || null),
});

/**
 * Other areas take reference numbers here for meetings that are over, from those who may give them: true says that it
 * is kept.
 */
export const laterReferences = new Extensions<
  (request: FastifyRequest, meetingId: string, reference_number: string | null) => boolean
>();

/** What moderators change in a running meeting. */
export function serveConduct(service: Service): void {
  const { http, data } = service;

  http.put<ById>('/conferences/update_settings/:id', ({ session, params, body }) => {
    const { meeting } = leading(service, session, params.id);
    Object.assign(meeting, Settings.parse(body));
    pushMeeting(service, meeting);
    return {};
  });
  http.put<ById>('/conferences/update_conference_mode/:id', ({ session, params, body }) => {
    const { meeting } = leading(service, session, params.id);
    changeMode(service, meeting, Mode.parse(body));
    return {};
  });
  http.put<ById>('/conferences/set_reference_number/:id', (request) => {
    const { session, params, body } = request;
    const { reference_number } = Reference.parse(body);
    for (const keep of laterReferences.of(service)) if (keep(request, params.id, reference_number)) return {};
    const { meeting } = leading(service, session, params.id);
    meeting.reference_number = reference_number;
    pushMeeting(service, meeting);
    return {};
  });
  // For those who can't encrypt the signalling does it by itself when they come in.
  http.put<ById>('/conf/disable_e2ee/:id', ({ session, params }) => {
    const { meeting } = leading(service, session, params.id);
    endEncryption(service, mediaRoom(meeting));
    pushToConference(service, meeting, { event: 'DISABLE_E2EE' });
    return {};
  });

  /** The body names a participant: the meeting is the one where that participant is. */
  const spotlight = (isOn: boolean) =>
    http.put(`/conf/${isOn ? '' : 'un'}spotlight`, ({ session, body }) => {
      const { participant_id } = Spotlight.parse(body);
      const named = data.meetings.find(({ participants }) =>
        participants.some(({ id }) => id === participant_id),
      );
      const { meeting } = leading(service, session, named?.id);
      if (isOn) meeting.spotlighted_participant_id = participant_id;
      else if (meeting.spotlighted_participant_id === participant_id)
        meeting.spotlighted_participant_id = null;
      pushMeeting(service, meeting);
      return {};
    });
  spotlight(true);
  spotlight(false);
}
