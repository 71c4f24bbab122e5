import type { Channel } from '../../../ground/Cable';
import { perService } from '../../../ground/perService';
import type { Service } from '../../../ground/service';
import type { Participant } from './Participant';
import type { Visit } from './visits';

/** The channels over which a meeting's people hear of each other. */
interface MeetingChannels {
  updateClients: Channel<Visit>;
  participants: Channel<Visit>;
  conference: Channel<Visit>;
}

/** They are there as soon as `openChannels` has opened them. */
export const channelsOf = perService(() => ({}) as MeetingChannels);

/** Every page of theirs that is connected. */
export const pagesOf = (service: Service, participant: Participant): Visit[] =>
  [...channelsOf(service).participants.subscribers].flatMap(({ who }) =>
    who.participant === participant ? who : [],
  );
