/*
 * Keeps the list of captions now on screen and draws one paragraph for each. Three transcription
 * events feed it: received words add or replace a caption by its bubble's id, clearing removes
 * one, and stopping swaps them all for a short notice. Captions without words stay in the list and
 * are only left out when drawn.
 */
import { useEffect, useState } from 'react';
import { CaptionMessage } from './CaptionMessage';
import { CaptionsVoice } from './CaptionsVoice';
import { type CaptionPart, TranscriptionStore } from './TranscriptionStore';
import './captions.css';

interface Caption {
  /**
   * The speech bubble's id, or `STATUS` for news about the captions themselves.
   */
  readonly id: string;
  readonly participantId: number | null;
  readonly messages: readonly CaptionPart[];
}

const STATUS = 'Caption_Toast_Status';
const OFF_MS = 1_000;

/** What was taken for words may turn out to be noise. */
const hasWords = ({ messages }: Caption) =>
  messages.some((part) => part.type === 'status' || part.text !== '');

/** What is being said, at the foot of the stage: one notice for each speech bubble. */
export function CaptionContainer() {
  const [captions, setCaptions] = useState<readonly Caption[]>([]);
  useEffect(() => {
    let off: ReturnType<typeof setTimeout> | undefined;
    const remove = (id: string) => setCaptions((held) => held.filter((one) => one.id !== id));
    const show = (
      bubbleId: string | null,
      participantId: number | null,
      messages: readonly CaptionPart[],
    ) => {
      // The timer removes whatever has the `STATUS` id. If captions start again within the second,
      // it would take the new notice away too.
      clearTimeout(off);
      const caption = { id: bubbleId ?? STATUS, participantId, messages };
      setCaptions((held) => {
        // the first words take the place of the news that there will be some
        const others = held.filter(({ id }) => id !== STATUS);
        // A known bubble is replaced in its place, so captions don't change their order while
        // somebody goes on speaking.
        return others.some(({ id }) => id === caption.id)
          ? others.map((one) => (one.id === caption.id ? caption : one))
          : [...others, caption];
      });
    };
    const stop = () => {
      const status = { type: 'status', statusId: 'call_caption.off', timestamp: Date.now() } as const;
      setCaptions([{ id: STATUS, participantId: null, messages: [status] }]);
      clearTimeout(off);
      off = setTimeout(remove, OFF_MS, STATUS);
    };
    const ends = [
      TranscriptionStore.listen('RECEIVE_TRANSCRIPTION', show),
      TranscriptionStore.listen('CLEAR_TRANSCRIPTION', remove),
      TranscriptionStore.listen('STOP_TRANSCRIPTION', stop),
    ];
    // Ends the timer as well as the listeners, so nothing sets state after unmounting.
    return () => {
      clearTimeout(off);
      for (const end of ends) end();
    };
  }, []);
  return (
    <div className="captions fs-exclude">
      <CaptionsVoice />
      {captions.filter(hasWords).map(({ id, ...caption }) => (
        <p key={id} className="caption">
          <CaptionMessage {...caption} />
        </p>
      ))}
    </div>
  );
}
