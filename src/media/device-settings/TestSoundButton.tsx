/*
 * Plays a preview sound on the selected speaker and disables its link until the playing is
 * reported as over, so that clicks don't pile up sounds.
 */
import { useState } from 'react';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { AudioOutputStore } from '../devices/AudioOutputStore';
import { MediaDeviceActions } from '../devices/MediaDeviceActions';

type Props = {
  /** Sound comes out wherever the system says. */
  useSystemDefault?: boolean;
  className?: string;
};

/** Lets the viewer hear whether the speaker works. */
export function TestSoundButton({ useSystemDefault = false, className }: Props) {
  const [isPlaying, setPlaying] = useState(false);
  const play = () => {
    setPlaying(true);
    // Read at the click, so it is the speaker selected at that moment and needs no subscription.
    const deviceId = useSystemDefault ? undefined : AudioOutputStore.getSelectedDeviceId();
    // This callback is what enables the link again.
    void MediaDeviceActions.playAudioPreviewSound(deviceId, () => setPlaying(false));
  };
  return (
    <Link className={className} disabled={isPlaying} onClick={play}>
      <Icon name={isPlaying ? 'volume-down' : 'play'} size="small" />
      <Text id="select_devices_modal.test_sound" />
    </Link>
  );
}
