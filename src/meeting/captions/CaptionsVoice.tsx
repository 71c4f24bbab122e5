import { useEffect, useState } from 'react';
import { ParticipantStore } from '@/meeting/state';
import { CaptionMessage } from './CaptionMessage';
import { type CaptionPart, TranscriptionStore } from './TranscriptionStore';

interface Line {
  readonly id: string;
  readonly participantId: number | null;
  readonly part: CaptionPart;
}

/** Enough to read the last ones again, with the fingers for instance. */
const KEPT = 20;

/**
 * The captions for those who have them read aloud: each phrase once, when nothing of it changes any more, and nothing of
 * what they say themselves.
 */
export function CaptionsVoice() {
  const [lines, setLines] = useState<readonly Line[]>([]);
  useEffect(() => {
    const hear = (_: string | null, participantId: number | null, messages: readonly CaptionPart[]) => {
      if (participantId !== null && ParticipantStore.get(participantId)?.isCurrent) return;
      setLines((before) => {
        const news = messages.flatMap((part): Line[] => {
          const id = part.type === 'status' ? `${part.statusId} ${part.timestamp}` : part.id;
          const isWhole = part.type === 'status' || (part.type === 'final' && part.text !== '');
          return isWhole && !before.some((line) => line.id === id) ? [{ id, participantId, part }] : [];
        });
        return news.length > 0 ? [...before, ...news].slice(-KEPT) : before;
      });
    };
    const ends = [
      TranscriptionStore.listen('RECEIVE_TRANSCRIPTION', hear),
      TranscriptionStore.listen('STOP_TRANSCRIPTION', () => {
        const part = { type: 'status', statusId: 'call_caption.off', timestamp: Date.now() } as const;
        setLines([{ id: 'off', participantId: null, part }]);
      }),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, []);
  return (
    <div className="unseen" role="log">
      {lines.map(({ id, participantId, part }) => (
        <p key={id}>
          <CaptionMessage participantId={participantId} messages={[part]} />
        </p>
      ))}
    </div>
  );
}
