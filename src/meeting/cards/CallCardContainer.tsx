import { type ComponentType, useEffect, useRef } from 'react';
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

/** Draws the open card over the stage. A press on anything else closes it, and does its own work all the same. */
export function CallCardContainer() {
  const card = useShallowEqualSelector(getOpenCard);
  const Content = card && contents.get(card);
  const isInside = useRef(false);
  useEffect(() => {
    const press = () => {
      isInside.current = false;
      const before = getOpenCard(sliceStore.getState());
      // what was pressed may have closed it by then, or opened another one
      if (before) setTimeout(() => isInside.current || sliceStore.dispatch(cards.close(before)));
    };
    window.addEventListener('click', press, true);
    return () => window.removeEventListener('click', press, true);
  }, []);
  return (
    <div
      className="call-card"
      onClickCapture={() => {
        isInside.current = true;
      }}
    >
      {Content && <Content key={card} onClose={close} />}
    </div>
  );
}
