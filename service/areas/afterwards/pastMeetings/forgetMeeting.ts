import type { Service } from '../../../ground/service';

/** Takes a meeting that is over off all lists, with its summary and its chat. */
export function forgetMeeting(service: Service, id: number): void {
  const { data, tables } = service;
  service.transaction(() => {
    tables.pastMeetings.remove({ id });
    tables.attendances.remove({ meeting_id: id });
    tables.messages.remove({ chat_room_id: id });
    tables.connections.remove({ meeting_id: id });
    // its files stay in their owner's drive, from where nothing leads here any more
    for (const file of tables.driveFiles.find({ conference_call_id: id }))
      tables.driveFiles.put({ ...file, conference_call_id: null });
  });
  data.meetings = data.meetings.filter((meeting) => meeting.id !== id);
}
