import type { ReactNode } from 'react';
import type { MessageId } from '@/locales';
import { Text } from '@/ui/text';
import './calling.css';

/** One thing after the other, each under its number. */
export function Step({ number, title, children }: { number: number; title: MessageId; children: ReactNode }) {
  return (
    <section className="calling__step">
      <h4 className="strong">
        <span className="calling__number">{number}</span>
        <Text id={title} />
      </h4>
      {children}
    </section>
  );
}
