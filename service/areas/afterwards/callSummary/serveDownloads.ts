/*
 * Registers two downloads of a meeting: its transcript as plain text and its attendance as CSV.
 * Both handlers start with open, which turns a missing viewer into a 401, and only then gather
 * their data. The transcript also depends on the viewer's reads, the attendance on managerOf.
 * Times in both go through minute, while clock gives the place of a segment in its recording.
 */
import { plainLine } from '../../../../src/core/validation';
import { toCsv } from '../../../ground/csv';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { shownRecordings } from '../recordings/recordings';
import { Key, managerOf, type Viewer, viewerIfAny } from './access';
import { attendeesOf, segmentsOf } from './document';

type ById = { Params: { id: string } };

/**
 * Cuts an ISO time by position, so 2030-01-02T09:30:12Z becomes 2030-01-02 09:30. Nothing is
 * converted, so the output is labelled UTC. Null gives an empty string.
 */
const minute = (time: string | null) => time?.slice(0, 16).replace('T', ' ') ?? '';
const clock = (seconds: number) => {
  // Minutes and seconds wrap at 60, hours don't, and fractions are dropped: 3725.9 gives 1, 2 and
  // 5, so 01:02:05.
  const parts = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, Math.floor(seconds) % 60];
  return parts.map((part) => String(part).padStart(2, '0')).join(':');
};

/** The files that people take from a meeting: what was said, and who was there. */
export function serveDownloads(service: Service): void {
  const { http, tables } = service;
  /** People open these as pages, where nobody turns the id of a text into words. */
  const open = (...[session, id, key]: [Session, string, string?]): Viewer => {
    const viewer = viewerIfAny(service, session, id, key);
    if (!viewer) throw new Refusal(401, 'There is no such meeting.');
    return viewer;
  };

  http.get<ById>(
    '/conferences/transcription/:id',
    { config: { page: true } },
    ({ session, params, query }, reply) => {
      const { meeting, reads } = open(session, params.id, Key.parse(query).conf_key);
      // A viewer without reads ends in the same 404 as a meeting without segments, so the answer
      // doesn't tell the two apart.
      const segments = reads ? segmentsOf(service, meeting.id) : [];
      if (segments.length === 0) throw new Refusal(404, 'There is no transcript of this meeting.');
      const recordings = shownRecordings(tables, meeting.id);
      // A recording whose segments are missing still leaves its start time as a block, and a
      // segment of a recording that isn't shown is in no block.
      const parts = recordings.map(({ id, start_time }) =>
        [
          `${minute(start_time)} UTC`,
          ...segments
            .filter(({ recording_id }) => recording_id === id)
            .map(
              ({ beginSec, participant_name, hypothesis }) =>
                `${clock(beginSec)}  ${plainLine(participant_name)}: ${hypothesis}`,
            ),
        ].join('\n'),
      );
      return reply
        .type('text/plain; charset=utf-8')
        .header('content-disposition', 'attachment; filename="transcript.txt"')
        .send(`${[plainLine(meeting.subject), ...parts].join('\n\n')}\n`);
    },
  );

  // The attendance as a table, with a row for each connection or for each person.
  http.get<ById & { Querystring: { by?: string } }>(
    '/call_summary/:id/attendees.csv',
    { config: { page: true } },
    ({ session, params, query }, reply) => {
      // The viewer isn't needed here: open is called for its refusal, which comes before
      // managerOf. No key is passed, so a conf_key in the query has no effect.
      open(session, params.id);
      const attendees = attendeesOf(service, managerOf(service, session, params.id));
      // By connection, somebody who came twice has two rows and somebody without connections has
      // none. With any other value, or no value, each attendee has exactly one row.
      const rows =
        query.by === 'connection'
          ? [
              ['Name', 'From (UTC)', 'Until (UTC)'],
              ...attendees.flatMap(({ name, live_cdrs }) =>
                live_cdrs.map(({ start_time, end_time }) => [name, minute(start_time), minute(end_time)]),
              ),
            ]
          : [
              ['Name', 'Minutes', 'Minutes spoken'],
              ...attendees.map(({ name, live_cdrs, spoken = 0 }) => {
                // A connection without an end counts up to now. Connections of 90 and 60 seconds
                // add up to 150000 ms, which is shown as 2.5 minutes.
                const ms = live_cdrs.reduce(
                  (sum, { start_time, end_time }) =>
                    sum + (end_time ? Date.parse(end_time) : Date.now()) - Date.parse(start_time),
                  0,
                );
                return [name, (ms / 60_000).toFixed(1), (spoken / 60).toFixed(1)];
              }),
            ];
      return reply
        .type('text/csv; charset=utf-8')
        .header('content-disposition', 'attachment; filename="attendees.csv"')
        .send(toCsv(rows));
    },
  );
}
