import type { ComponentType } from 'react';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { type CallCard, cards, getOpenCard } from './cards';
import './call-cards.css';

export type CardProps = { onClose: () => void };

const contents = new Map<CallCard, ComponentType<CardProps>>();

/** Features with a card (recording, live stream, captions, dial pad) add it when their module loads. */
export const addCallCard = (card: CallCard, Content: ComponentType<CardProps>): void =>
  void contents.set(card, Content);

/** Whether there is such a card: nothing offers one that isn't there. */
export const hasCallCard = (card: CallCard): boolean => contents.has(card);

const close = () => void sliceStore.dispatch(cards.clear());

/** Draws the open card over the stage. */
export function CallCardContainer() {
  const card = useShallowEqualSelector(getOpenCard);
  const Content = card && contents.get(card);
  return <div className="call-card">{Content && <Content key={card} onClose={close} />}</div>;
}
