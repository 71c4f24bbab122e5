import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { MediaActions, MediaStreamStore } from '@/media';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

/** On a phone the sound comes from its loudspeaker, or stays at the ear. Browsers leave that to the device. */
export function SpeakerToggle() {
  const say = useMessage();
  const isSpeaker = useStore(MediaStreamStore, MediaStreamStore.isSpeaker, {
    event: 'TOGGLE_SPEAKER_CHANGE',
  });
  if (!Platform.isPhoneShell() || !MediaStreamStore.hasAudioToggle()) return null;
  return (
    <button
      type="button"
      className="room__fact"
      title={say(isSpeaker ? 'button_bar.speaker_tooltip' : 'button_bar.speaker_off_tooltip')}
      aria-label={say('button_bar.speaker')}
      aria-pressed={isSpeaker}
      onClick={() => MediaActions.toggleSpeaker()}
    >
      <Icon name={isSpeaker ? 'volume-up' : 'headphones'} size="small" />
    </button>
  );
}
