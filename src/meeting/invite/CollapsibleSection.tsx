/*
 * Draws a heading that opens and closes the content below it. Whether it is open is state of its
 * own: the parent chooses how it begins and can fold it later, but is not told of a press. Closed
 * content is unmounted, so state held inside it is lost.
 */
import { type ReactNode, useState } from 'react';
import type { MessageId } from '@/locales';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';

type Props = {
  /**
   * Also gives the body its id, with _body added, so it has to be unique on the page.
   */
  id: string;
  label: MessageId;
  initialOpen?: boolean;
  /** Folds it away when it becomes true; people may open it again. */
  forceClosed?: boolean;
  children: ReactNode;
};

/** A part of the panel that can be folded away. */
export function CollapsibleSection({ id, label, initialOpen = false, forceClosed = false, children }: Props) {
  const say = useMessage();
  const [isOpen, setOpen] = useState(initialOpen && !forceClosed);
  const [wasForced, setForced] = useState(forceClosed);
  // Compares with the last value during render, so React renders again before the open content is
  // painted. Only the change to true closes the section; a change back is noted but opens nothing.
  if (wasForced !== forceClosed) {
    setForced(forceClosed);
    if (forceClosed) setOpen(false);
  }
  return (
    <section className="invite__part">
      <h3 className="invite__head">
        <button
          type="button"
          id={id}
          aria-expanded={isOpen}
          aria-controls={`${id}_body`}
          onClick={() => setOpen(!isOpen)}
        >
          <Text id={label} />
          <Icon name={isOpen ? 'caret-down' : 'caret-right'} size="small" />
        </button>
      </h3>
      {isOpen && (
        <section id={`${id}_body`} aria-label={say(label)}>
          {children}
        </section>
      )}
    </section>
  );
}
