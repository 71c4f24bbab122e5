import { type RefObject, useEffect, useRef } from 'react';
import { classes } from '@/ui/classes';
import { useMessage } from '@/ui/text';
import '@/ui/progress/progress.css';
import { AudioAnalyser, LOUDEST } from './AudioAnalyser';
import { useSystemMuted } from './useSystemMuted';
import { useSystemMutedWarning } from './useSystemMutedWarning';
import './audio-level.css';

/** Moves the meter itself: nothing is drawn anew while somebody speaks. */
function useLevel(meter: RefObject<HTMLElement | null>, stream: MediaStream | null | undefined): void {
  useEffect(() => {
    if (!stream?.active) return;
    const show = (sum: number) => {
      const percent = Math.floor((sum / LOUDEST) * 100);
      meter.current?.style.setProperty('--value', `${percent}%`);
      meter.current?.setAttribute('aria-valuenow', String(percent));
    };
    const analyser = AudioAnalyser.monitor(stream);
    const stopListening = analyser.listen('SUM', show);
    return () => {
      stopListening();
      analyser.stopAnalyse();
      show(0);
    };
  }, [meter, stream]);
}

type Props = {
  audioStream?: MediaStream | null;
  /** A small mark for the inside of a button, in place of the bar. */
  audioLevelOnly?: boolean;
  /** Says so when the system has muted the microphone. */
  warnSystemMuted?: boolean;
};

/** How loud the microphone is. */
export function AudioLevel({ audioStream, audioLevelOnly = false, warnSystemMuted = false }: Props) {
  const say = useMessage();
  const meter = useRef<HTMLDivElement>(null);
  const isMuted = useSystemMuted(audioStream);
  useLevel(meter, audioStream);
  useSystemMutedWarning(warnSystemMuted && isMuted === true);
  if (audioLevelOnly)
    return (
      <span className="audio-level-mark" aria-hidden="true">
        <span ref={meter} className={classes('audio-level', isMuted && 'blocked')} />
      </span>
    );
  return (
    // biome-ignore lint/a11y/useSemanticElements: browsers draw their own <meter>
    <div
      ref={meter}
      className="level audio-level-bar"
      role="meter"
      aria-label={say('select_devices_modal.microphone')}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={0}
    />
  );
}
