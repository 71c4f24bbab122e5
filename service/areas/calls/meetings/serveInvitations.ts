/*
 * Serves one route that brings people into a meeting, in two ways. With dialout_self the caller's
 * own telephone is rung and the request ends there. Otherwise contacts and at most one guest are
 * gathered into one list, the mails they need are counted, and each person is invited in turn and
 * then either dialled or mailed.
 */
import { z } from 'zod';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { plainLine } from '../../../../src/core/validation';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { accountBehind } from '../../people/accounts/findByEmail';
import { takeGuestsMails, takeMails, writerOf } from '../../people/accounts/mailShare';
import { findAccount } from '../../people/accounts/rights';
import { meetingHas, notInPlan } from '../../people/features';
import { findContact, invite, mailInvitation, Target } from './invite';
import { inside, leading } from './leading';
import { participantList, pushParticipants } from './pushes';
import { dial, telephoneOf } from './telephone';

/**
 * participants_to_dialout has two shapes: one target for the caller's own telephone, or a record
 * of targets under the ids of the contacts.
 */
const Invitation = z.object({
  id: z.coerce.number(),
  participants: z.array(z.coerce.number()).max(200).default([]),
  participants_to_dialout: z.union([Target, z.record(z.string(), Target)]).nullish(),
  dialout_self: z.boolean().default(false),
  guest_invite: z
    .object({ name: z.string().max(100).transform(plainLine), email: z.email().max(255) })
    .partial()
    .nullish(),
});

/** Calling and inviting people into a running meeting. */
export function serveInvitations(service: Service): void {
  const { http, data, limits } = service;

  http.put('/conf/add_participants', ({ session, body, ip }) => {
    const wish = Invitation.parse(body);
    // everybody may have their own telephone called; others come by the moderators' word
    const { meeting, participant: self } = (wish.dialout_self ? inside : leading)(service, session, wish.id);
    limits.count(`invitations by participant ${self.id}`, 60, 600);
    const { participants_to_dialout: targets, guest_invite: guest } = wish;
    // An empty record or null calls nobody, so inviting by mail alone works without the dial-out
    // feature.
    const dials = wish.dialout_self || Object.keys(targets ?? {}).length > 0;
    if (dials && !meetingHas(service, meeting, FeatureType.DIALOUT)) throw notInPlan();
    if (wish.dialout_self) {
      // Parsed again because the schema also lets through a record or nothing, and this branch
      // needs exactly one target.
      const target = Target.parse(targets);
      const telephone = telephoneOf(service, meeting, self);
      dial(service, meeting, telephone, target, self);
      return participantList(service, { meeting, participant: telephone, number: 0 }, true)[0];
    }
    const caller = findAccount(data, self.account_id);
    // An unknown id yields no entry instead of an error, and without an account of the caller
    // every id does. The comparison of lengths below relies on this.
    const contacts = wish.participants.flatMap((id) => {
      const found = findContact(service, self.account_id, id);
      if (!found || !caller) return [];
      // whoever comes with their account stands on the list once
      const account_id = accountBehind(data, caller, found)?.id ?? null;
      return { ...found, account_id, target: (targets as Record<string, unknown>)?.[id] };
    });
    // Stands before anybody is invited, so one bad id stops the whole request: three ids with two
    // contacts found invite nobody.
    if (contacts.length < wish.participants.length)
      throw new Refusal(422, 'Some of these contacts do not exist.');
    // The guest has no contact id, so their target lies under the literal key "undefined".
    const guestTarget = (targets as Record<string, { phone_number?: string } | undefined>)?.undefined;
    // Only the digits are kept: "49 (30) 123" becomes "+4930123", which serves as the name when
    // the guest has neither name nor address.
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
    // Only people with an address and no target are mailed. Of five people, two to be called and
    // one without an address, two count.
    const mails = people.filter(({ target, email }) => !target && email).length;
    const writer = writerOf(service, session);
    if (writer) takeMails(service, writer, mails);
    else takeGuestsMails(service, ip, mails);
    for (const { target, ...person } of people) {
      // who has an account comes by that: they would stand on the list twice
      const own = host && !target ? accountBehind(data, host, person) : undefined;
      // The account found through the host is spread last, so it replaces the one found through
      // the caller; when none is found, the earlier one stays.
      const invited = invite(service, meeting, { ...person, ...(own && { account_id: own.id }) });
      if (target) dial(service, meeting, invited, Target.parse(target), self);
      else mailInvitation(service, meeting, invited);
      // Needed after dialling too: dial returns early while a call is under way, and for somebody
      // at their computer it reports their separate telephone.
      pushParticipants(service, meeting, [invited]);
    }
    return null;
  });
}
