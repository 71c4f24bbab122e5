import { CableChannel, type ChannelMessage } from '@/core/channels';
import { dispatch } from '@/core/dispatcher';
import { UpcomingConferencesStore } from './UpcomingConferencesStore';

/** Tells when meetings on the person's list have become different. */
export const UpcomingConferencesChannel = new CableChannel('UpcomingConferencesChannel');

UpcomingConferencesChannel.on('CHANNEL_DATA_RECEIVED', (message: ChannelMessage) => {
  const { month, conference_call_ids: conferenceCallIds } = message as unknown as {
    month: number;
    conference_call_ids: readonly number[];
  };
  dispatch({ type: 'UPCOMING_CONFERENCES_UDPATED', month, conferenceCallIds });
})
  // What was told meanwhile is lost: every month that is held may be out of date.
  .on('CHANNEL_RECONNECTED', () => {
    for (const monthIndex of UpcomingConferencesStore.getMonths())
      dispatch({ type: 'UPCOMING_CONFERENCES_UDPATED', month: monthIndex + 1 });
  });
