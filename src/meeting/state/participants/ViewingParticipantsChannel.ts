import { CableChannel, type ChannelMessage } from '@/core/channels';

/** Where the viewer's media statistics go. */
export const ViewingParticipantsChannel = new CableChannel<{
  stats_url: [message: ChannelMessage & { readonly method: string; readonly url: string }];
}>('ViewingParticipantsChannel');
