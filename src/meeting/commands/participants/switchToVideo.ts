import { Features } from '@/core/features';
import type { Message } from '@/locales';
import { messageFor, serverText } from '@/locales';
import { MediaActions } from '@/media';
import { ParticipantActions, type ParticipantRecord, ParticipantStore } from '@/meeting/state';
import { Command } from '../Command';
import { isHere, leads } from './rights';

/** Called so by the telephone network when it doesn't know, or won't say, who calls. */
const NOBODY = ['Unknown Caller', 'Invalid Caller'];
const DISABLED = 'participants.switch_to_video.disabled';

/** Why somebody can't be asked, or not again. What the service says of its text messages is shown as it stands. */
function hindrance({ isCurrent, name, switch_video_result: result }: ParticipantRecord): Message | undefined {
  const { error } = result ?? {};
  if (error && String(error).startsWith('SMS')) return serverText(String(error));
  if (error) return messageFor('participants.switch_to_video.error.', error, DISABLED);
  if (isCurrent || NOBODY.includes(name)) return DISABLED;
  return result ? 'participants.switch_to_video.waiting' : undefined;
}

/** Asks somebody on the phone to come over to video, and shows them who asks. */
export const switchToVideo = new Command<number>({
  follows: [ParticipantStore, Features],
  look(id) {
    const one = ParticipantStore.get(id);
    if (
      !isHere(one) ||
      !one.isPhone ||
      !one.isOnCall ||
      !leads() ||
      !Features.enabled('FEATURE_FLAG_SWITCH_VIDEO_CALL')
    )
      return undefined;
    const tooltip = hindrance(one);
    return {
      icon: 'video-arrow-solid',
      label: 'participants.switch_to_video',
      tooltip,
      isPossible: tooltip === undefined,
    };
  },
  run(id) {
    ParticipantActions.switchToVideo(id);
    MediaActions.enableCamera();
  },
});
