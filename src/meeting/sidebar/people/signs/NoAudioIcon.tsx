import { useStore } from '@/core/dispatcher';
import { MediaActions, Phone } from '@/media';
import { ParticipantIconButton } from '@/ui/avatar';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

/** The viewer neither hears nor is heard: a press mends it, where that is possible now. */
export function NoAudioIcon() {
  const say = useMessage();
  const [isOnCall, canConnect] = useStore(Phone, () => [Phone.isOnCall(), Phone.isUserAgentConnected()]);
  if (isOnCall) return null;
  if (!canConnect)
    return (
      <Icon name="view-only" size="small" color="error" title={say('participants.no_audio_connected')} />
    );
  return (
    <ParticipantIconButton
      iconName="view-only"
      color="error"
      isSelectable
      text="participants.no_audio_connected_selectable"
      onClick={MediaActions.enableAudio}
    />
  );
}
