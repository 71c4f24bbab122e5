/*
 * Writes the mail that follows a meeting; the area calls `sendSummary` whenever one ends. Nothing
 * is sent for breakout rooms, for fewer than two attendees, or without an organizer's account. The
 * list of people is made once, the words around it for each reader.
 */
import { EmailKind, UserRole } from '../../../../src/core/constants/accounts';
import { plainLine } from '../../../../src/core/validation';
import type { Service } from '../../../ground/service';
import { wordsFor } from '../../../mails';
import { listed } from '../../../mails/called';
import type { Meeting } from '../../calls/meetings/Meeting';
import { attended } from '../../calls/meetings/PastMeeting';
import type { Account } from '../../people/accounts/Account';
import { getsMail } from '../../people/accounts/mailShare';
import { findAccount } from '../../people/accounts/rights';
import { linkTo } from '../../people/site/addresses';
import { recordingsOf } from '../recordings/recordings';

/** The organizer, unless they don't want that, and the administrators of a company that wants them to know. */
function readersOf({ data }: Pick<Service, 'data'>, organizer: Account): Account[] {
  const company = data.organizations.find(({ id }) => id === organizer.organization_id);
  const wantsIt = !organizer.conference_call_settings.disabled_email_types?.[EmailKind.SUMMARIES];
  // The order matters: a deleted account gets nothing, even the organizer's. The organizer's own
  // choice is next, so one who is also an administrator and wants no summaries isn't reached
  // through the company after all.
  return data.accounts.filter((account) => {
    if (account.deleted_at) return false;
    if (account.id === organizer.id) return wantsIt;
    return (
      company?.cc_company_admins_on_summaries &&
      account.organization_id === company.id &&
      account.role === UserRole.ORGANIZATION_ADMIN
    );
  });
}

/** Tells after a meeting who came, and where it can be seen again. */
export function sendSummary(service: Service, meeting: Meeting): void {
  const organizer = findAccount(service.data, meeting.organizer_id);
  const people = meeting.participants.filter(attended);
  // A person who was alone in a room has met nobody.
  if (!organizer || meeting.breakout || people.length < 2) return;
  const isRecorded = recordingsOf(service.tables, meeting.id).length > 0;
  // Participants' names end up in other people's mail, so each is first made a plain single line
  // and its web addresses are broken up.
  const list = people.map(({ name }) => `- ${listed(plainLine(name))}`).join('\n');
  for (const reader of readersOf(service, organizer)) {
    if (!getsMail(service, reader)) continue;
    const words = wordsFor(service, reader);
    // Only readers other than the organizer are told whose meeting it was.
    const host = reader === organizer ? undefined : organizer.person.name;
    service.mailbox.send({
      to: reader.person.email,
      subject: words.summaryOf(meeting.subject),
      text: [
        words.hello(reader.person.name),
        `${words.peopleInMeeting(host)}\n${list}`,
        words.whatIsLeft(isRecorded, linkTo(service, `/summary/${meeting.id}`)),
      ].join('\n\n'),
    });
  }
}
