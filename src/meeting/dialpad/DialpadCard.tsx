/*
 * Shows the keys of a telephone and takes digits from clicks and from the keyboard alike: each is
 * added to the display, played as a tone and queued for sending. Mounting prepares the tones and
 * starts listening for keys. Closing stops that and sends what is still queued without waiting for
 * the pause.
 */
import { useCallback, useEffect, useState } from 'react';
import type { CardProps } from '@/meeting/cards';
import { CardWindow } from '@/meeting/cards/CardWindow';
import { isEditableElement } from '@/ui/layout/keyboard';
import { DtmfTones } from './DtmfTones';
import { press, sendPending } from './digits';
import { KEYS } from './keys';
import './dialpad.css';

const DIGIT = /^[0-9*#]$/;

/** The keys of a telephone, for calls that are answered by a menu. */
export function DialpadCard({ onClose }: CardProps) {
  const [pressed, setPressed] = useState('');
  // Must stay the same function between renders. The effect depends on it, and a new one each time
  // would run the cleanup after every press and send the digits one by one.
  const take = useCallback((digit: string) => {
    setPressed((before) => before + digit);
    DtmfTones.play(digit);
    press(digit);
  }, []);
  useEffect(() => {
    DtmfTones.init();
    const type = (event: KeyboardEvent) => {
      const { key, repeat, ctrlKey, altKey, metaKey } = event;
      if (repeat || ctrlKey || altKey || metaKey || !DIGIT.test(key) || isEditableElement(event)) return;
      event.preventDefault();
      take(key);
    };
    window.addEventListener('keydown', type);
    return () => {
      window.removeEventListener('keydown', type);
      sendPending();
    };
  }, [take]);
  return (
    <CardWindow title="dialpad_card.title" size="auto" onClose={onClose}>
      {/* the latest digits stay in view */}
      <output className="dialpad__pressed fs-exclude">
        <bdi>{pressed || ' '}</bdi>
      </output>
      <div className="dialpad">
        {KEYS.flat().map(({ digit, sign = digit, letters }) => (
          <button
            key={digit}
            type="button"
            className="dialpad__key"
            aria-label={digit}
            onClick={() => take(digit)}
          >
            <span className="dialpad__digit">{sign}</span>
            {letters && <span className="dialpad__letters">{letters}</span>}
          </button>
        ))}
      </div>
    </CardWindow>
  );
}
