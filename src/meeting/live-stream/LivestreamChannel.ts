import { CableChannel } from '@/core/channels';

/** Keeps those who watch connected, and brings them the people of the meeting whom they may see. */
export const LivestreamChannel = new CableChannel('LivestreamChannel');
