import { EmailKind } from '../../../src/core/constants/accounts';
import { plainLine } from '../../../src/core/validation';
import type { Service } from '../../ground/service';
import { findAccount } from '../accounts/rights';
import type { Meeting } from '../meetings/Meeting';
import { recordingsOf } from '../recordings/recordings';
import { linkTo } from '../site/addresses';

/** Tells the organizer after a meeting who came, and where it can be seen again, unless they don't want that. */
export function sendSummary(service: Service, meeting: Meeting): void {
  const organizer = findAccount(service.data, meeting.organizer_id);
  const people = meeting.participants.filter(
    ({ recorder, last_viewed_call }) => !recorder && last_viewed_call > 0,
  );
  // Somebody alone in a room has met nobody.
  if (!organizer || meeting.breakout || people.length < 2) return;
  if (organizer.conference_call_settings.disabled_email_types?.[EmailKind.SUMMARIES]) return;
  const isRecorded = recordingsOf(service.tables, meeting.id).length > 0;
  service.mailbox.send({
    to: organizer.person.email,
    subject: `Summary of "${meeting.subject}"`,
    text: [
      `Hello ${organizer.person.name},`,
      `These people were in your meeting:\n${people.map(({ name }) => `- ${plainLine(name)}`).join('\n')}`,
      `${isRecorded ? 'Its recording, and all that was written and shared' : 'All that was written and shared'}: ${linkTo(service, `/summary/${meeting.id}`)}`,
    ].join('\n\n'),
  });
}
