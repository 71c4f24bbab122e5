import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { ChatMode } from '../../../../src/core/constants/chats';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { Extensions } from '../../../ground/Extensions';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { accountBehind } from '../../people/accounts/findByEmail';
import { findAccount } from '../../people/accounts/rights';
import { meetingHas, notInPlan } from '../../people/features';
import { endEncryption, mediaConfiguration, testConfiguration } from '../signalling';
import { hasPassed } from './admission';
import { mediaRoom } from './attendance';
import { changeMode, Mode } from './changeMode';
import { findContact, invite, mailInvitation, Target } from './invite';
import { onAirSince } from './onAir';
import { isModerator } from './Participant';
import { hears, isValid, participantList, pushMeeting, pushParticipants, pushToConference } from './pushes';
import { addTelephone, dial } from './telephone';
import { ownVisit, type Visit } from './visits';

type Query = Record<string, string | undefined>;
type ById = { Params: { id: string } };

const Settings = z.object({ chat: z.enum(ChatMode) }).partial();
const Spotlight = z.object({ participant_id: z.number() });
const Reference = z.object({ reference_number: z.string().trim().min(1).max(50) });
const Invitation = z.object({
  id: z.coerce.number(),
  participants: z.array(z.coerce.number()).max(200).default([]),
  participants_to_dialout: z.union([Target, z.record(z.string(), Target)]).nullish(),
  dialout_self: z.boolean().default(false),
  guest_invite: z
    .object({ name: z.string().max(100), email: z.email() })
    .partial()
    .nullish(),
});

/**
 * Other areas take reference numbers here for meetings that are over, from those who may give them: true says that it
 * is kept.
 */
export const laterReferences = new Extensions<
  (request: FastifyRequest, meetingId: string, reference_number: string) => boolean
>();

/** Requests about a meeting that somebody is in. Who they are, their session says. */
export function serveConduct(service: Service): void {
  const { http, data, limits } = service;

  function inside(session: Session, id: unknown): Visit {
    const visit = ownVisit(service, session, id);
    if (!hears(visit)) throw new Refusal(403, 'You have not been admitted yet.');
    return visit;
  }
  function leading(session: Session, id: unknown): Visit {
    const visit = inside(session, id);
    if (!isModerator(visit.participant)) throw new Refusal(403, 'Only a moderator can do that.');
    return visit;
  }

  http.get('/participants', ({ session, query }) => {
    const visit = ownVisit(service, session, (query as Query).conference_call_id);
    if (!hasPassed(visit.meeting, visit.participant))
      throw new Refusal(403, 'This meeting asks for a passcode.');
    // Who was invited and hasn't come yet has no visit that could have ended.
    if (visit.number > 0 && !isValid(visit)) throw new Refusal(403, 'You were removed from this meeting.');
    return participantList(service, visit);
  });
  http.get<ById>('/timer/:id', ({ session, params, query }) => {
    const { meeting } = ownVisit(service, session, params.id);
    const began = (query as Query).webinar === 'true' ? onAirSince(meeting) : undefined;
    return { start_time: began ?? meeting.started_at };
  });

  http.get('/sipgw/get_prompt_url/:id', (_, reply) =>
    reply.type('application/json').send('"/sounds/entry_chime.mp3"'),
  );

  http.get('/config/web_phone', ({ session, query, ip }) => {
    const { participant_id, resource } = query as Query;
    if (resource !== undefined) limits.count(`connection tests from ${ip}`, 120, 600);
    const test = testConfiguration(service, resource);
    if (test) return { video: test };
    const meeting = data.meetings.find(({ participants }) =>
      participants.some(({ id }) => String(id) === participant_id),
    );
    const visit = ownVisit(service, session, meeting?.id);
    const { participant } = visit;
    if (String(participant.id) !== participant_id || !hasPassed(meeting!, participant) || !isValid(visit))
      throw new Refusal(403, 'You have not been admitted yet.');
    // whoever still waits asks again when they are let in
    const identity = hears(visit) && {
      room: mediaRoom(meeting!),
      participantId: participant.id,
      name: participant.name,
      role: isModerator(participant) ? ('moderator' as const) : ('participant' as const),
      gateway: false,
      recorder: participant.recorder,
      visit: visit.number,
    };
    return { video: mediaConfiguration(service, identity || undefined) };
  });

  http.put<ById>('/conferences/update_settings/:id', ({ session, params, body }) => {
    const { meeting } = leading(session, params.id);
    Object.assign(meeting, Settings.parse(body));
    pushMeeting(service, meeting);
    return {};
  });
  http.put<ById>('/conferences/update_conference_mode/:id', ({ session, params, body }) => {
    const { meeting } = leading(session, params.id);
    changeMode(service, meeting, Mode.parse(body));
    return {};
  });
  http.put<ById>('/conferences/set_reference_number/:id', (request) => {
    const { session, params, body } = request;
    const { reference_number } = Reference.parse(body);
    for (const keep of laterReferences.of(service)) if (keep(request, params.id, reference_number)) return {};
    const { meeting } = leading(session, params.id);
    meeting.reference_number = reference_number;
    pushMeeting(service, meeting);
    return {};
  });
  // For those who can't encrypt the signalling does it by itself when they come in.
  http.put<ById>('/conf/disable_e2ee/:id', ({ session, params }) => {
    const { meeting } = leading(session, params.id);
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
      const { meeting } = leading(session, named?.id);
      if (isOn) meeting.spotlighted_participant_id = participant_id;
      else if (meeting.spotlighted_participant_id === participant_id)
        meeting.spotlighted_participant_id = null;
      pushMeeting(service, meeting);
      return {};
    });
  spotlight(true);
  spotlight(false);

  http.put('/conf/add_participants', ({ session, body }) => {
    const wish = Invitation.parse(body);
    // everybody may have their own telephone called; others come by the moderators' word
    const { meeting, participant: self } = (wish.dialout_self ? inside : leading)(session, wish.id);
    limits.count(`invitations by participant ${self.id}`, 60, 600);
    const { participants_to_dialout: targets, guest_invite: guest } = wish;
    const dials = wish.dialout_self || Object.keys(targets ?? {}).length > 0;
    if (dials && !meetingHas(service, meeting, FeatureType.DIALOUT)) throw notInPlan();
    if (wish.dialout_self) {
      const target = Target.parse(targets);
      const telephone = addTelephone(service, meeting, self.name, self);
      dial(service, meeting, telephone, target, self);
      return participantList(service, { meeting, participant: telephone, number: 0 }, true)[0];
    }
    const caller = findAccount(data, self.account_id);
    const contacts = wish.participants.flatMap((id) => {
      const found = findContact(service, self.account_id, id);
      if (!found || !caller) return [];
      // whoever comes with their account stands on the list once
      const account_id = accountBehind(data, caller, found)?.id ?? null;
      return { ...found, account_id, target: (targets as Record<string, unknown>)?.[id] };
    });
    if (contacts.length < wish.participants.length)
      throw new Refusal(422, 'Some of these contacts do not exist.');
    const guestTarget = (targets as Record<string, { phone_number?: string } | undefined>)?.undefined;
    const guestNumber = guestTarget?.phone_number && `+${guestTarget.phone_number.replace(/\D/g, '')}`;
    const people = [
      ...contacts,
      ...(guest?.email || guest?.name || guestTarget
        ? [
            {
              name: guest?.name || guest?.email || guestNumber || 'Guest',
              email: guest?.email,
              target: guestTarget,
            },
          ]
        : []),
    ];
    const host = findAccount(data, meeting.organizer_id);
    for (const { target, ...person } of people) {
      // who has an account comes by that: they would stand on the list twice
      const own = host && !target ? accountBehind(data, host, person) : undefined;
      const invited = invite(service, meeting, { ...person, ...(own && { account_id: own.id }) });
      if (target) dial(service, meeting, invited, Target.parse(target), self);
      else mailInvitation(service, meeting, invited);
      pushParticipants(service, meeting, [invited]);
    }
    return null;
  });

  // The engine's figures: good to have on the wire, kept nowhere.
  http.post<{ Params: { token: string } }>(
    '/media_statistics/:token',
    { config: { csrf: false } },
    ({ params }, reply) => {
      if (service.tokens.read('media statistics', params.token) === undefined)
        throw new Refusal(403, 'This address has expired.');
      return reply.status(204).send();
    },
  );
}
