/*
 * Answers the requests by which a visitor tries a meeting's passcode, the shared one or their own,
 * and keeps a channel on which pages learn the passcodes they may know. Both trials go through
 * `check`; a right code sets `passed` on a participant. Later changes of the participants come
 * back through `participantChanges`, and `tellPasscodes` pushes to a page only when its list
 * differs from the last one.
 */
import { z } from 'zod';
import { AdditionalSecurityType } from '../../../../src/core/constants/meetings';
import type { Subscriber } from '../../../ground/Cable';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { same } from '../../../ground/Tokens';
import { hasPassed } from './admission';
import type { Meeting } from './Meeting';
import { isModerator } from './Participant';
import { hears, participantChanges, pushList, pushParticipants } from './pushes';
import { ownVisit, type Visit, visitByToken } from './visits';

/**
 * The id arrives as text in a query, so it is coerced: '12' becomes 12. A code of more than 100
 * characters throws in `parse`, before an attempt is counted.
 */
const Code = z.object({ id: z.coerce.number(), code: z.string().max(100) });

/** Passcodes: trying one, and telling those who are in which there are. */
export function servePasscodes(service: Service): void {
  const { http, cable, limits } = service;

  http.get('/conferences/bypass_passcode', ({ session, query }) => {
    const { meeting, participant } = ownVisit(service, session, (query as { id?: string }).id);
    if (!hasPassed(meeting, participant)) throw new Refusal(403, 'This meeting asks for a passcode.');
    return {};
  });

  /** Compares a passcode in a time that tells nothing, a few times only. `isNew`: nobody has come in with it yet. */
  function check(
    meeting: Meeting,
    who: string,
    code: string,
    right: string | null | undefined,
    isNew = true,
  ) {
    const key = `passcode of ${meeting.id} by ${who}`;
    // Counted before the comparison, so that wrong codes count too. The second count covers the
    // whole meeting, whoever tries, and is not cleared by a right code.
    limits.count(key, 10, 300);
    limits.count(`passcode of ${meeting.id}`, 500, 300);
    if (!right || !same(code.trim(), right)) return false;
    // Otherwise whoever has one passcode could look for the others without end.
    if (isNew) limits.clear(key);
    return true;
  }

  http.get('/conferences/validate_security_code', ({ session, query, ip }) => {
    const { id, code } = Code.parse(query);
    const { meeting, participant } = ownVisit(service, session, id);
    if (
      meeting.additional_security_type !== AdditionalSecurityType.SHARED_PASSCODE ||
      !check(meeting, ip, code, meeting.security_code)
    )
      throw new Refusal(403, 'This passcode is not correct.');
    participant.passed = true;
    service.save();
    return {};
  });

  http.put('/conferences/verify_unique_passcode', ({ session, body, ip }) => {
    const { id, code } = Code.parse(body);
    const { meeting, participant } = ownVisit(service, session, id);
    const invited = meeting.participants.find(
      ({ passcode, blocked }) => passcode !== null && !blocked && same(code.trim(), passcode),
    );
    // Where nobody's passcode matches, `check` gets undefined: it still counts the attempt and
    // returns false. Where the invited person has passed before, `isNew` is false, and entering
    // the code again doesn't clear the count.
    const isRight = check(meeting, ip, code, invited?.passcode, !invited?.passed);
    if (!invited || !isRight) throw new Refusal(403, 'This passcode is not correct.');
    invited.passed = true;
    // Whoever comes as a guest is the one who was invited, and stands on the list once.
    const isInvited = participant.account_id === null && !participant.passed && !participant.blocked;
    // The invited entry takes over the session, and the one made for this visit leaves the list.
    // People with an account keep their own entry, as do those who had passed already.
    if (isInvited && invited.account_id === null && invited !== participant) {
      meeting.participants = meeting.participants.filter((one) => one !== participant);
      invited.session_key = session.key;
      service.save();
      pushList(service, meeting, meeting.participants);
    } else {
      // Nothing is saved here by hand, because `pushParticipants` does it; `pushList` above
      // doesn't.
      participant.passed = true;
      if (participant.account_id === null) participant.name = invited.name;
      pushParticipants(service, meeting, [participant]);
    }
    return { person: { name: invited.name } };
  });

  // Moderators know everybody's passcode, all others their own.
  const passcodes = cable.channel<Visit>('UniquePasscodesChannel', {
    admit: ({ participant_token }) => {
      const visit = visitByToken(service, participant_token);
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
  // A page that has just joined has no entry yet, so it is told even an empty list.
  if (toldPasscodes.get(subscriber) === text) return;
  toldPasscodes.set(subscriber, text);
  subscriber.push(known);
}
