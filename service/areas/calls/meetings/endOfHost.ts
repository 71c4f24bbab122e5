/*
 * Winds up what a host leaves behind when their account ends. The handler added to accountEnds
 * ends the meetings they organize, mailing the guests where that is still news, and puts them out
 * of meetings they have open. After that it blanks their contact details, in the current meetings
 * first and then in the past ones.
 */
import { touch } from '../../../ground/Memory';
import type { Service } from '../../../ground/service';
import { wordsFor } from '../../../mails';
import type { Account } from '../../people/accounts/Account';
import { accountEnds } from '../../people/accounts/accountEnds';
import { findAccount } from '../../people/accounts/rights';
import { endMeeting, hasBegun, remove } from './attendance';
import { isOver, type Meeting } from './Meeting';

/** Ends the meetings of a host who is gone, and tells those who were invited. */
export function endWithHost(service: Service): void {
  const { data, mailbox, tables } = service;

  // With a start at 15:00, a meeting opened at 14:50 still sends mails at 14:55, but at 15:05 it
  // just ends. One that never started sends them even after its time.
  function cancel(meeting: Meeting, host: Account) {
    // somebody may try it out right now, or has come early
    if (!meeting.started_at || Date.parse(meeting.start_time) > Date.now())
      for (const { email, account_id, name, language } of meeting.participants)
        if (email && account_id !== host.id) {
          const reader = findAccount(data, account_id);
          const words = wordsFor(service, reader ?? { language: language ?? host.language });
          const [subject, text] = words.cancellation(host.person.name, meeting.subject);
          mailbox.send({
            to: reader?.person.email ?? email,
            subject,
            text: `${words.hello(name)}\n\n${text}`,
          });
        }
    endMeeting(service, meeting);
  }

  accountEnds.of(service).add((host) => {
    for (const meeting of data.meetings) {
      const isOfSeries = meeting.series_id !== undefined && !hasBegun(service, meeting);
      // Dates of a series that haven't begun are passed over here; one that has begun ends like
      // any other.
      if (meeting.organizer_id === host.id && !isOver(meeting) && !isOfSeries) cancel(meeting, host);
      const own = meeting.participants.find(({ account_id }) => account_id === host.id);
      // a page that is open already would let them in, with the rights that they had
      if (own && !isOver(meeting) && own.visit > 0) remove(service, meeting, own);
      if (own) Object.assign(own, { email: null, phone_number: null, passcode: null });
      if (own) touch(meeting);
    }
    for (const { meeting_id } of tables.attendances.find({ account_id: host.id })) {
      const past = tables.pastMeetings.get(meeting_id);
      const own = past?.meeting.participants.find(({ account_id }) => account_id === host.id);
      // An attendance may name a meeting that has no past record.
      if (!past || !own) continue;
      Object.assign(own, { email: null, phone_number: null });
      tables.pastMeetings.put(past);
    }
    // Last, because the loop above finds the past meetings through these rows.
    tables.attendances.remove({ account_id: host.id });
  });
}
