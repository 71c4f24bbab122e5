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
  // where a press began, also in a list that the card has opened: what opens under it may get its end
  const isInside = useRef(false);
  const keep = () => {
    isInside.current = true;
  };
  useEffect(() => {
    const begin = () => {
      isInside.current = false;
    };
    const press = () => {
      const before = getOpenCard(sliceStore.getState());
      // what was pressed may have closed it by then, or opened another one
      if (before) setTimeout(() => isInside.current || sliceStore.dispatch(cards.close(before)));
    };
    const hear = { pointerdown: begin, keydown: begin, click: press };
    for (const [event, act] of Object.entries(hear)) window.addEventListener(event, act, true);
    return () => {
      for (const [event, act] of Object.entries(hear)) window.removeEventListener(event, act, true);
    };
  }, []);
  return (
    <div className="call-card" onPointerDownCapture={keep} onKeyDownCapture={keep} onClickCapture={keep}>
      {Content && <Content key={card} onClose={close} />}
    </div>
  );
}
