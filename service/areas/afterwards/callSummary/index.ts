import { z } from 'zod';
import { plainLine } from '../../../../src/core/validation';
import { keepDemoRecording, seedConnections } from '../../../demo/demoSummary';
import { connectionsOfYear } from '../../../demo/seedYear';
import { defineArea } from '../../../ground/area';
import { toCsv } from '../../../ground/csv';
import { Refusal } from '../../../ground/Refusal';
import { meetingEnds } from '../../calls/meetings/attendance';
import { removeFile } from '../../files/driveFiles/keptFiles';
import { shownRecordings } from '../recordings/recordings';
import { type Viewer, viewerOf } from './access';
import { keepConnections } from './connections';
import {
  attendeesOf,
  documentsOf,
  segmentDocuments,
  segmentsOf,
  spokenTerms,
  summaryDocument,
} from './document';
import { sendSummary } from './sendSummary';

const Key = z.object({ conf_key: z.string().max(2_000).optional() });
const OfMeeting = Key.extend({ conference_call_id: z.coerce.number() });
const Terms = Key.extend({ id: z.coerce.number() });

type ById = { Params: { id: string } };

const minute = (time: string | null) => time?.slice(0, 16).replace('T', ' ') ?? '';
const clock = (seconds: number) => {
  const parts = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, Math.floor(seconds) % 60];
  return parts.map((part) => String(part).padStart(2, '0')).join(':');
};

/** What is left of a meeting: who came, what was said, written, shared and voted. */
export default defineArea({
  tables: {
    connections: {
      by: ['meeting_id', 'participant_id'],
      seed: (data) => [...seedConnections(data), ...connectionsOfYear(data)],
    },
  },
  start(service) {
    const { http, tables } = service;
    keepConnections(service);
    keepDemoRecording(service);
    meetingEnds.of(service).add((meeting) => sendSummary(service, meeting));

    http.get<ById>('/call_summary/:id', ({ session, params, query }) =>
      summaryDocument(service, viewerOf(service, session, params.id, Key.parse(query).conf_key)),
    );

    http.get('/transcription_segment', ({ session, query }) => {
      const { conference_call_id, conf_key } = OfMeeting.parse(query);
      const { meeting, reads } = viewerOf(service, session, conference_call_id, conf_key);
      // while it runs it is for those who are in it
      return reads ? segmentDocuments(service, meeting.id) : [];
    });

    for (const kind of ['dates', 'names', 'places'] as const)
      http.get(`/transcription_${kind}`, async ({ session, query }) => {
        const { id, conf_key } = Terms.parse(query);
        const { meeting, reads } = viewerOf(service, session, id, conf_key);
        if (!reads) return [];
        return (await spokenTerms(service, meeting))[kind].map((text, index) => ({ id: index + 1, text }));
      });

    http.get<ById>(
      '/conferences/transcription/:id',
      { config: { page: true } },
      ({ session, params, query }, reply) => {
        const { meeting, reads } = viewerOf(service, session, params.id, Key.parse(query).conf_key);
        const segments = reads ? segmentsOf(service, meeting.id) : [];
        if (segments.length === 0) throw new Refusal(404, 'There is no transcript of this meeting.');
        const recordings = shownRecordings(tables, meeting.id);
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

    const manager = (viewer: Viewer) => {
      if (!viewer.manages) throw new Refusal(403, 'Only the organizer of the meeting can do that.');
      return viewer;
    };

    // Each connection a row, or each person.
    http.get<ById & { Querystring: { by?: string } }>(
      '/call_summary/:id/attendees.csv',
      { config: { page: true } },
      ({ session, params, query }, reply) => {
        const attendees = attendeesOf(service, manager(viewerOf(service, session, params.id)));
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

    http.delete<{ Params: { id: string; file: string } }>(
      '/call_summary/:id/documents/:file',
      ({ session, params }) => {
        const viewer = manager(viewerOf(service, session, params.id));
        const file = documentsOf(service, viewer).find(({ id }) => id === Number(params.file));
        if (!file) throw new Refusal(404, 'This document is gone.');
        removeFile(service, file);
        return { id: file.id };
      },
    );
  },
});
