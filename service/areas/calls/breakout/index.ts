import { defineArea } from '../../../ground/area';
import { sideDoors } from '../meetings/entrance';
import { admitToRoom } from './door';
import { addFields } from './fields';
import { followRooms } from './followRooms';
import { repeatCalls } from './help';
import { showMainPeople } from './mainPeople';
import { isRoom } from './rooms';
import { serveHelp } from './serveHelp';
import { serveOneOnOne } from './serveOneOnOne';
import { serveRooms } from './serveRooms';

addFields();

/**
 * The rooms that a meeting is split into. Each is a meeting of its own, with its own media and chat; the number in every
 * address is the main meeting's, and so are the rights.
 */
export default defineArea({
  start(service) {
    sideDoors.of(service).add((meeting, session) => {
      if (isRoom(meeting)) admitToRoom(service, meeting, session);
    });
    followRooms(service);
    showMainPeople(service);
    repeatCalls(service);

    serveRooms(service);
    serveHelp(service);
    serveOneOnOne(service);
  },
});
