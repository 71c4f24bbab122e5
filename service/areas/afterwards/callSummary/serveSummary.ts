/*
 * Registers the routes of a meeting's summary: the summary itself, the segments and spoken terms
 * of its transcript, and the removal of a document. Each handler first gets a viewer, from
 * viewerOf for reading and from managerOf for removal. The transcript routes answer an empty list
 * where that viewer lacks reads.
 */
import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { removeFile } from '../../files/driveFiles/keptFiles';
import { Key, managerOf, viewerOf } from './access';
import { documentsOf, segmentDocuments, spokenTerms, summaryDocument } from './document';

/**
 * Query values are text, so the id is coerced. A missing id or a word becomes NaN, and parse
 * throws.
 */
const OfMeeting = Key.extend({ conference_call_id: z.coerce.number() });
const Terms = Key.extend({ id: z.coerce.number() });

type ById = { Params: { id: string } };

/** What people read on the page of a meeting's summary, and the documents that they take from it. */
export function serveSummary(service: Service): void {
  const { http } = service;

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
      // Returning here also keeps spokenTerms from being called for somebody who can't read the
      // result.
      if (!reads) return [];
      // The ids are only positions in this answer, counted from 1.
      return (await spokenTerms(service, meeting))[kind].map((text, index) => ({ id: index + 1, text }));
    });

  http.delete<{ Params: { id: string; file: string } }>(
    '/call_summary/:id/documents/:file',
    ({ session, params }) => {
      const viewer = managerOf(service, session, params.id);
      // An id outside the viewer's own documents finds nothing, and neither does a word, as it
      // becomes NaN.
      const file = documentsOf(service, viewer).find(({ id }) => id === Number(params.file));
      if (!file) throw new Refusal(404, 'This document is gone.');
      removeFile(service, file);
      return { id: file.id };
    },
  );
}
