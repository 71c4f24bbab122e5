/*
 * Draws a slider from 0 to 1 between two buttons that jump to silence or to full volume and back.
 * The volume shown is local state, read from the store once at mount, so the slider follows the
 * hand at once while the media code hears of changes at most every 100 ms.
 */
import { throttle } from 'es-toolkit';
import { useEffect, useMemo, useRef, useState } from 'react';
import { VideoActions, VideoStore } from '@/media';
import { IconButton } from '@/ui/button/IconButton';
import { useMessage } from '@/ui/text';

const SEND_MS = 100;

/** How loud all the others are together. */
export function CallVolumeBar() {
  const say = useMessage();
  const [volume, setVolume] = useState(VideoStore.getUnifiedAudioVolume);
  /** What the buttons lead back to. */
  const last = useRef(1);
  // One throttled function must last for all renders: a new one on each would forget when it last
  // sent, and send every step.
  const send = useMemo(() => throttle(VideoActions.changeVolume, SEND_MS), []);
  // Sends the value that still waits when the bar goes away, so that the last movement is not
  // lost.
  useEffect(() => () => send.flush(), [send]);
  const change = (next: number) => {
    setVolume(next);
    send(next);
  };
  const jump = (end: 0 | 1) => {
    // From 0.4, mute remembers 0.4 and goes to 0; either button then leads back to 0.4. Pressing
    // the end at which the volume already stands also leads back, and does not overwrite what is
    // remembered.
    if (volume === 0 || volume === end) change(last.current);
    else {
      last.current = volume;
      change(end);
    }
  };
  return (
    <div className="call-volume">
      <IconButton
        id="call-volume__mute"
        icon="volume-mute"
        size="small"
        label={say('call_volume.mute')}
        onClick={() => jump(0)}
      />
      <input
        type="range"
        min={0}
        max={1}
        step={0.01}
        value={volume}
        aria-label={say('call_volume.label')}
        onChange={({ target }) => change(Number(target.value))}
      />
      <IconButton
        id="call-volume__up"
        icon="volume-up"
        size="small"
        label={say('call_volume.up')}
        onClick={() => jump(1)}
      />
    </div>
  );
}
