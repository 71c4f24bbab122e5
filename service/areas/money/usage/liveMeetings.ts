/*
 * Answers with the meetings that are going on and have at least one person in them. Meetings come
 * from the shared `data`, are narrowed to the company in question, and become flat rows with the
 * host, the company and the state of recording, which `answerRows` then turns into the reply.
 */
import type { Service } from '../../../ground/service';
import { isOver, type Meeting } from '../../calls/meetings/Meeting';
import { administration } from '../../people/console/administration';
import { answerRows } from '../../people/console/lists';

/**
 * Somebody who is both viewing and on the phone is one participant and counts once; a recorder
 * never counts.
 */
const peopleIn = ({ participants }: Meeting) =>
  participants.filter(
    ({ viewing_call, on_call_status, recorder }) =>
      (viewing_call || on_call_status === 'on_call') && !recorder,
  );

/** The meetings in which somebody is right now, newest first. */
export function serveLiveMeetings(service: Service): void {
  const { http, data, tables } = service;
  http.get('/live_conferences', (request, reply) => {
    const { company } = administration(service, request);
    // Without a company the meetings of every company pass.
    const running = data.meetings.filter(
      (meeting) =>
        !isOver(meeting) &&
        (!company || meeting.organization_id === company.id) &&
        peopleIn(meeting).length > 0,
    );
    const rows = running.map((meeting) => {
      // A host who is no longer found leaves name and email empty; the meeting is still listed.
      const host = data.accounts.find(({ id }) => id === meeting.organizer_id);
      const { id, access_code: number, subject, organization_id, started_at, start_time } = meeting;
      return {
        id,
        number,
        subject,
        organization_id,
        organization_name: data.organizations.find((one) => one.id === organization_id)?.name ?? '',
        account_id: meeting.organizer_id,
        email: host?.person.email ?? '',
        host_name: host?.person.name ?? '',
        human_participants: peopleIn(meeting).length,
        start_time: started_at ?? start_time,
        recording: tables.recordings
          .find({ conference_call_id: id })
          .some(({ end_time }) => end_time === null),
      };
    });
    // Newest goes by the id, not by the start time.
    rows.sort((a, b) => b.id - a.id);
    return answerRows(request, reply, rows, {
      id: { whole: 'id' },
      access_code: 'number',
      subject: 'subject',
      account_id: { whole: 'account_id' },
      email: 'email',
      host_name: 'host_name',
      organization_name: 'organization_name',
      human_participants: { whole: 'human_participants' },
      start_time: 'start_time',
    });
  });
}
