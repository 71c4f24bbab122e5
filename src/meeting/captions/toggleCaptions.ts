import { Features } from '@/core/features';
import { sliceStore } from '@/core/slices';
import { VideoActions, VideoStore } from '@/media';
import { CallCard, cards } from '@/meeting/cards';
import { Command } from '@/meeting/commands/Command';
import { isVideoReady } from '@/meeting/commands/isVideoReady';
import { ParticipantStore } from '@/meeting/state';
import { TranscriptionStore } from './TranscriptionStore';

/** Captions end the encryption of the whole meeting: that is for moderators to decide. */
const isForbidden = () =>
  ParticipantStore.getCurrent()?.e2ee_enabled === true && !ParticipantStore.isCurrentModerator();

/** What is said, to read along. The first who wants them says in which language people speak. */
export const toggleCaptions = new Command({
  follows: [TranscriptionStore, ParticipantStore, VideoStore, Features],
  look() {
    if (!Features.enabled('FEATURE_FLAG_CALL_CAPTIONING') || !isVideoReady()) return undefined;
    if (TranscriptionStore.isTranscribing())
      return {
        icon: 'closed-captioning',
        label: 'button_bar.captioning.disable',
        tooltip: 'button_bar.captioning.tooltip',
        state: 'live',
        isPossible: true,
      };
    return {
      icon: 'closed-captioning',
      label: 'button_bar.captioning.enable',
      tooltip: isForbidden() ? 'button_bar.captioning.encrypted' : 'button_bar.captioning.tooltip',
      isPossible: !isForbidden(),
    };
  },
  run() {
    if (TranscriptionStore.isTranscribing()) VideoActions.toggleTranscription(false);
    else sliceStore.dispatch(cards.show(CallCard.CALL_CAPTION));
  },
});
