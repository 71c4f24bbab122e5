import { defineArea } from '../../../ground/area';
import { meetingEnds, watchMeetings } from './attendance';
import { openChannels } from './channels';
import { serveConduct } from './conduct';
import { endWithHost } from './endOfHost';
import { serveEntrance } from './entrance';
import { leadFrames } from './leadFrames';
import { openMediaChannels } from './mediaChannels';
import { dropPast, keepPast } from './PastMeeting';
import { servePasscodes } from './passcodes';
import { serveConnection } from './serveConnection';
import { serveFeatures } from './serveFeatures';
import { serveInvitations } from './serveInvitations';
import { watchMedia } from './watchMedia';

/*
 * For areas that add to meetings:
 * - who asks: `visitByToken`, `participantOf` and `ownVisit` of "./visits"
 * - what they may: `mayListen` and `mayEnter` of "./admission", `isModerator` of "./Participant"
 * - telling people: `pushParticipants`, `pushMeeting`, `pushTo`, `tell` and `pushToConference` of "./pushes"
 * - more fields: `moreMeetingFields` of "./meetingDocument", `moreParticipantFields` of "./participantDocument"
 * - more commands on the participants channel: `moreCommands` of "./commands"
 * - what follows from a change of participants: `participantChanges` of "./pushes"; that a meeting goes on elsewhere:
 *   `busyElsewhere` of "./attendance"; who may come by a meeting's number: `sideDoors` of "./entrance"
 */
export default defineArea({
  name: 'meetings',
  byRecord: true,
  seed: () => [],
  tables: {
    pastMeetings: { by: ['access_code'] },
    attendances: { by: ['account_id', 'meeting_id'] },
  },
  start(service) {
    openChannels(service);
    openMediaChannels(service);
    leadFrames(service);
    serveEntrance(service);
    servePasscodes(service);
    serveConnection(service);
    serveConduct(service);
    serveInvitations(service);
    serveFeatures(service);
    watchMeetings(service);
    endWithHost(service);
    watchMedia(service);
    meetingEnds.of(service).add((meeting) => keepPast(service, meeting));
    dropPast(service);
    const timer = setInterval(() => dropPast(service), 60_000);
    service.onClose(() => clearInterval(timer));
  },
});
