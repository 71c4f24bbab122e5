import { type RefObject, useEffect } from 'react';
import { MediaStreamStore } from '@/media';

type Props = { participantId: number; tile: RefObject<HTMLElement | null> };

const GAIN = 3;
const shown = (level: number | undefined) => String(Math.min(GAIN * (level || 0), 1));

/** Lets the dots on a tile rise with its voice: the level goes straight to the element, and nothing is drawn anew. */
export function AudioLevelMeter({ participantId, tile }: Props) {
  useEffect(() => {
    const element = tile.current;
    const show = (level: number | undefined) => element?.style.setProperty('--aLevel', shown(level));
    show(MediaStreamStore.getAudioLevel(participantId));
    const end = MediaStreamStore.listen('AUDIO_LEVEL_CHANGED', (id, level) => {
      if (id === participantId) show(level);
    });
    return () => {
      end();
      show(0);
    };
  }, [participantId, tile]);
  return null;
}
