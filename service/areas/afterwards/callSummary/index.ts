import { defineArea } from '../../../ground/area';
import { meetingEnds } from '../../calls/meetings/attendance';
import { keepConnections } from './connections';
import { sendSummary } from './sendSummary';
import { serveDownloads } from './serveDownloads';
import { serveSummary } from './serveSummary';

/** What is left of a meeting: who came, what was said, written, shared and voted. */
export default defineArea({
  tables: {
    connections: {
      by: ['meeting_id', 'participant_id'],
    },
  },
  start(service) {
    keepConnections(service);
    meetingEnds.of(service).add((meeting) => sendSummary(service, meeting));
    serveSummary(service);
    serveDownloads(service);
  },
});
