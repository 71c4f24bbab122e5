import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { sliceStore } from '@/core/slices';
import type { MessageId } from '@/locales';
import { CallCard, cards, getOpenCard } from '@/meeting/cards';
import { Command, isCallForTwo } from '@/meeting/commands';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';

const isOpen = () => getOpenCard(sliceStore.getState()) === CallCard.START_STREAMING;

/** Why nothing can be streamed now. The stream of a webinar is called a broadcast. */
function hindrance(isWebinar: boolean): MessageId | undefined {
  if (ConferenceCall.isVideoProcessing())
    return `button_bar.unable_start_${isWebinar ? 'broadcasting' : 'streaming'}_video_processing`;
  if (ConferenceCall.isRecording() && !ConferenceCall.isStreaming())
    return `button_bar.unable_start_${isWebinar ? 'broadcasting' : 'streaming'}`;
  return ConferenceCall.isStreamingEnabled() ? undefined : 'button_bar.stream_mode_disabled';
}

/** Opens the card where a host goes live, and ends it. */
export const toggleStreamCard = new Command({
  follows: [ConferenceCall, ParticipantStore, Features, sliceStore],
  look() {
    const isOffered = ParticipantStore.isCurrentModerator() && Features.enabled('FEATURE_FLAG_STREAM_MODE');
    if (!isOffered || Platform.isMobileOrTablet() || isCallForTwo()) return undefined;
    const isWebinar = Boolean(ConferenceCall.get('is_webinar'));
    const isLive = ConferenceCall.isStreaming();
    const mode = isWebinar ? 'broadcast_mode' : 'stream_mode';
    const why = hindrance(isWebinar);
    const isStarting = ConferenceCall.isInitializingRecording() || ConferenceCall.isInitializingStreaming();
    return {
      icon: 'streaming',
      label: isWebinar ? 'button_bar.broadcast' : 'button_bar.stream',
      tooltip: why ?? (isLive ? `button_bar.stop_${mode}` : `button_bar.${mode}`),
      isPossible: why === undefined && !isStarting,
      state: isLive ? 'live' : isOpen() ? 'open' : 'closed',
    };
  },
  // at the press, and not when something has been drawn: the menu that this stands in goes with it
  run: () =>
    void sliceStore.dispatch(
      isOpen() ? cards.close(CallCard.START_STREAMING) : cards.show(CallCard.START_STREAMING),
    ),
});
