import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import type { MessageId } from '@/locales';
import { classes } from '@/ui/classes';
import { firstField } from '@/ui/firstField';
import { Text, useMessage } from '@/ui/text';

type Props = {
  title: MessageId;
  onClose: () => void;
  /** Buttons that end it; the one that does the task comes last. */
  buttons?: ReactNode;
  /** "auto" is as wide as what is in it. */
  size?: 'auto' | 'medium';
  children: ReactNode;
};

/** What all cards look like: one task with its name, and the buttons that end it. The room around it stays at hand. */
export function CardWindow({ title, onClose, buttons, size = 'medium', children }: Props) {
  const say = useMessage();
  const card = useRef<HTMLElement>(null);
  // the focus comes with the card, and goes back to what opened it
  useLayoutEffect(() => {
    const [own, opener] = [card.current, document.activeElement as HTMLElement | null];
    return () => {
      if (own?.contains(document.activeElement)) opener?.focus({ preventScroll: true });
    };
  }, []);
  useEffect(() => {
    const own = card.current;
    if (own) (firstField(own) ?? own).focus({ preventScroll: true });
  }, []);
  return (
    <section
      ref={card}
      className={classes('call-card__window', `call-card__window--${size}`)}
      role="dialog"
      aria-label={say(title)}
      tabIndex={-1}
      onKeyDown={({ key, defaultPrevented, nativeEvent }) => {
        // a word that is being composed is given up alone
        if (key === 'Escape' && !defaultPrevented && !nativeEvent.isComposing) onClose();
      }}
    >
      <h2 className="title">
        <Text id={title} />
      </h2>
      {children}
      {buttons && <div className="call-card__buttons">{buttons}</div>}
    </section>
  );
}
