/*
 * Registers the one route from which players fetch a live stream: the list of parts, the header
 * with the tracks, and the numbered parts themselves. Each request first finds the meeting and its
 * stream, then checks that the person may watch, and only then lets the file name decide what is
 * sent. Nothing is remembered between requests, so a person who is blocked gets no further piece.
 */
import { Readable } from 'node:stream';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { slices } from '../../../ground/slices';
import { meetingById } from '../../calls/meetings/findMeeting';
import type { Meeting } from '../../calls/meetings/Meeting';
import { isValid } from '../../calls/meetings/pushes';
import { participantOf } from '../../calls/meetings/visits';
import { owesRegistration } from '../../planning/webinars/registration';
import { streamOf } from './streams';

interface PartOfStream {
  Params: { meeting: string; film: string; file: string };
}

/** The pieces of a stream, one after another. */
export function servePieces(service: Service): void {
  const { http } = service;

  /** Whether a person gets the stream's pieces: they have opened its page, and weren't sent away since. */
  function mayWatch(meeting: Meeting, session: Session): boolean {
    const participant = participantOf(meeting, session);
    if (!participant || participant.blocked || owesRegistration(meeting, participant)) return false;
    // A request for a piece carries no visit number, so the person's latest one is checked.
    return isValid({ meeting, participant, number: participant.visit });
  }

  http.get<PartOfStream>(
    '/live_streams/:meeting/:film/:file',
    { config: { embedded: true } },
    ({ params, session }, reply) => {
      const meeting = meetingById(service, params.meeting);
      // A film that is no number becomes NaN, which equals no film's id, and so ends in the 404
      // below.
      const stream = meeting && streamOf(meeting, Number(params.film));
      if (!stream) throw new Refusal(404, 'There is no such stream.');
      if (!mayWatch(meeting, session)) throw new Refusal(403, 'You may not watch this stream.');
      if (params.file === 'stream.m3u8')
        return reply
          .type('application/vnd.apple.mpegurl')
          .header('cache-control', 'no-store')
          .send(stream.getList());
      // "12.m4s" asks for part 12; every other name asks for part NaN.
      const bytes =
        params.file === 'header.mp4'
          ? stream.getHeader()
          : stream.getPart(Number(/^(\d+)\.m4s$/.exec(params.file)?.[1] ?? Number.NaN));
      if (!bytes) throw new Refusal(404, 'This part of the stream is over.');
      // The length is set by hand because a body sent as a Readable doesn't tell its own.
      return reply
        .type('video/mp4')
        .headers({ 'cache-control': 'private, max-age=60', 'content-length': bytes.length })
        .send(Readable.from(slices(bytes)));
    },
  );
}
