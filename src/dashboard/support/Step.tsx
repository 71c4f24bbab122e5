/*
 * Frames one instruction as a section with a numbered heading; the number is given by the caller
 * and not counted here, so steps in different components stay in sequence only if their callers
 * agree.
 */
import type { ReactNode } from 'react';
import type { MessageId } from '@/locales';
import { Text } from '@/ui/text';
import './calling.css';

/** One thing after the other, each under its number. */
export function Step({ number, title, children }: { number: number; title: MessageId; children: ReactNode }) {
  return (
    <section className="calling__step">
      <h3 className="strong">
        <span className="calling__number">{number}</span>
        <Text id={title} />
      </h3>
      {children}
    </section>
  );
}
