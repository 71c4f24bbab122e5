/*
 * Defines one command that both starts and stops a recording. Its look depends on the call's
 * state: a live one while recording, otherwise a start button that an obstacle may disable.
 * Running it starts or stops nothing by itself, but opens the stop confirmation or the start card.
 */
import { Features } from '@/core/features';
import { sliceStore } from '@/core/slices';
import { CallCard, cards } from '@/meeting/cards';
import { Command, type CommandLook } from '@/meeting/commands/Command';
import { ConferenceCall, InCallModalActions, ParticipantStore } from '@/meeting/state';

/** Why nothing can be recorded just now. */
function obstacle(): CommandLook['tooltip'] {
  // The first match gives the tooltip, so a running stream is named before any preparation.
  if (ConferenceCall.isStreaming()) return 'button_bar.unable_start_recording';
  if (ConferenceCall.isInitializingRecording() || ConferenceCall.isInitializingStreaming())
    return 'button_bar.preparing_to_record';
  if (ConferenceCall.isVideoProcessing()) return 'button_bar.unable_start_recording_video_processing';
  return undefined;
}

/** Records the meeting, after a word about how, and ends that. A webinar is recorded with its broadcast. */
export const toggleRecording = new Command({
  follows: [ConferenceCall, ParticipantStore, Features],
  look() {
    const isOffered = Features.enabled('FEATURE_FLAG_RECORDING') && !ConferenceCall.get('is_webinar');
    if (!isOffered || !ParticipantStore.isCurrentModerator() || !ParticipantStore.hasOnCall())
      return undefined;
    // Must come before obstacle(): with a recording and a stream both running, that would report
    // the stream and block stopping.
    if (ConferenceCall.isRecording())
      return {
        icon: 'circle',
        label: 'button_bar.record',
        tooltip: 'button_bar.stop_recording',
        state: 'live',
        isPossible: !ConferenceCall.isInitializingStreaming(),
      };
    // An obstacle leaves the button visible but not possible, with the reason as its tooltip.
    const reason = obstacle();
    return {
      icon: 'record',
      label: 'button_bar.record',
      tooltip: reason ?? 'button_bar.start_recording',
      isPossible: reason === undefined,
    };
  },
  run: () =>
    ConferenceCall.isRecording()
      ? InCallModalActions.showConfirmStopRecording()
      : void sliceStore.dispatch(cards.show(CallCard.START_RECORDING)),
});
