/*
 * Shows a heading that is also the button for folding its rooms, with room beside it for a control
 * that stays when folded.
 */
import { type ReactNode, useId, useState } from 'react';
import type { MessageId } from '@/locales';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';

type Props = {
  heading: MessageId;
  /** What makes more of its rooms. */
  create?: ReactNode;
  children: ReactNode;
};

/** One kind of rooms, which folds away. */
export function SidebarPanel({ heading, create, children }: Props) {
  // Names the section after its heading button.
  const id = useId();
  // Folding removes the children altogether, so whatever state they hold starts afresh when they
  // return.
  const [isOpen, setOpen] = useState(true);
  return (
    <section aria-labelledby={id}>
      <div className="rooms__head">
        <h2>
          <button
            id={id}
            type="button"
            className="rooms__fold"
            aria-expanded={isOpen}
            onClick={() => setOpen(!isOpen)}
          >
            <Text id={heading} />
            <Icon name={isOpen ? 'arrow-down' : 'arrow-right'} size="small" />
          </button>
        </h2>
        {create}
      </div>
      {isOpen && children}
    </section>
  );
}
