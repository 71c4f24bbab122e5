import { z } from 'zod';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { Extensions } from '../../../ground/Extensions';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { admit } from '../../calls/meetings/commands';
import { findContact, invite, mailInvitation } from '../../calls/meetings/invite';
import { leading } from '../../calls/meetings/leading';
import { type Meeting, newMeeting } from '../../calls/meetings/Meeting';
import { CALLED_MS, type Participant } from '../../calls/meetings/Participant';
import { pushParticipants } from '../../calls/meetings/pushes';
import type { Account } from '../../people/accounts/Account';
import { newAccessCode } from '../../people/accounts/accessCodes';
import { takeMails, writerOf } from '../../people/accounts/mailShare';
import { signedIn } from '../../people/accounts/rights';
import { mayHave, meetingHas, notInPlan } from '../../people/features';

const Wish = z.object({ contact_id: z.number(), conference_call_id: z.number().nullish() });

/** Listeners for calls to a contact, from other areas. */
export const directCalls = new Extensions<(caller: Account, meeting: Meeting, called: Participant) => void>();

/** Lets it ring for somebody, until they come, say no, or don't answer. No door holds whom a moderator calls in. */
function callIn(service: Service, meeting: Meeting, invited: Participant, by: string): void {
  const called = { by, at: Date.now() };
  if (invited.rsvp === 'not_attending') invited.rsvp = 'invited';
  Object.assign(invited, { called, passed: true });
  admit(service, meeting, [invited]);
  const timer = setTimeout(() => {
    if (invited.called !== called) return;
    invited.called = null;
    pushParticipants(service, meeting, [invited]);
  }, CALLED_MS);
  service.onClose(() => clearTimeout(timer));
}

/** Calls a contact into the meeting that the caller leads, or into a new one for the two of them. */
export function serveMeetings(service: Service): void {
  const { http, data, limits, newId } = service;
  http.post('/conferences/one_on_one_video_meeting', ({ session, body }) => {
    const account = signedIn(data, session);
    const { contact_id, conference_call_id } = Wish.parse(body);
    limits.count(`calls of contacts by ${account.id}`, 60, 600);
    const contact = findContact(service, account.id, contact_id);
    if (!contact) throw new Refusal(404, 'This contact does not exist.');
    if (contact.email) takeMails(service, writerOf(service, session) ?? account, 1);

    if (conference_call_id) {
      const { meeting } = leading(service, session, conference_call_id);
      if (!meetingHas(service, meeting, FeatureType.VIDEO_CALL_OUT)) throw notInPlan();
      const { account_id = null } = contact;
      const invited = invite(service, meeting, contact);
      mailInvitation(service, meeting, invited);
      // A breakout room is on nobody's list of meetings, where it would ring.
      if (account_id !== null && !invited.blocked && !invited.viewing_call && !meeting.breakout) {
        callIn(service, meeting, invited, account.person.name);
        for (const hear of directCalls.of(service)) hear(account, meeting, invited);
      } else pushParticipants(service, meeting, [invited]);
      return { access_code: meeting.access_code };
    }
    if (!mayHave(service, account, FeatureType.VIDEO_CALL_OUT)) throw notInPlan();
    const meeting = newMeeting(account, {
      id: newId(),
      access_code: newAccessCode(data),
      unplanned: 'call',
      subject: `${account.person.name} and ${contact.name}`,
      // nobody but the two has its code
      waiting_room: false,
    });
    data.meetings.push(meeting);
    // It rings for those whose account the caller knows, in whichever company that is. All others get a mail alone.
    const called = invite(service, meeting, contact);
    mailInvitation(service, meeting, called);
    for (const hear of directCalls.of(service)) hear(account, meeting, called);
    return { access_code: meeting.access_code };
  });
}
