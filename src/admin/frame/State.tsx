import type { ReactNode } from 'react';
import './state.css';

type Props = { kind: 'waiting' | 'wrong' | 'off'; children: ReactNode };

/** What a row of a list is in when something about it is out of order. What is as it should be says only its word. */
export const State = ({ kind, children }: Props) => (
  <span className={`state state--${kind}`}>{children}</span>
);
