import { useEffect, useRef, useState } from 'react';
import { RequestHelper } from '@/core/requests';
import type { Episode } from '../data';

type Props = {
  episode: Episode;
  autoPlay?: boolean;
  /** Hears whether it can be heard now. */
  onPlaying?: ((isPlaying: boolean) => void) | undefined;
};

/** Plays an episode, one part after the other, and tells the service how long somebody has listened. */
export function EpisodePlayer({ episode, autoPlay = false, onPlaying }: Props) {
  const { id, subject, sounds = [] } = episode;
  const [part, setPart] = useState(0);
  const [goesOn, setGoesOn] = useState(autoPlay);
  const heard = useRef({ seconds: 0, told: 0, last: 0 });

  useEffect(() => {
    const tell = () => {
      const { seconds, told } = heard.current;
      if (seconds - told < 1) return;
      heard.current.told = seconds;
      // only a figure for the host: a lost one is no loss
      RequestHelper.putJSON(`/episodes/${id}/heard`, { seconds: Math.round(seconds) }).catch(() => undefined);
    };
    const timer = setInterval(tell, 15_000);
    return () => {
      clearInterval(timer);
      tell();
    };
  }, [id]);

  useEffect(() => () => onPlaying?.(false), [onPlaying]);

  const sound = sounds[part];
  if (!sound) return null;
  return (
    // biome-ignore lint/a11y/useMediaCaption: nobody has written down what is said
    <audio
      key={part}
      controls
      autoPlay={goesOn}
      preload="none"
      src={RequestHelper.prefixApiUrl(sound.url)}
      aria-label={subject}
      onPlay={() => onPlaying?.(true)}
      onPause={() => onPlaying?.(false)}
      onTimeUpdate={({ currentTarget: { currentTime } }) => {
        const step = currentTime - heard.current.last;
        heard.current.last = currentTime;
        // a jump isn't listened to
        if (step > 0 && step < 2) heard.current.seconds += step;
      }}
      onEnded={() => {
        if (part + 1 >= sounds.length) return;
        heard.current.last = 0;
        setGoesOn(true);
        setPart(part + 1);
      }}
    />
  );
}
