import type { ReactNode } from 'react';
import type { MessageId } from '@/locales';
import { Popover } from '@/ui/popover';
import { Text, useMessage } from '@/ui/text';

type Props = {
  title: MessageId;
  onClose: () => void;
  /** Buttons that end it; the one that does the task comes last. */
  buttons?: ReactNode;
  size?: 'auto' | 'small' | 'medium' | 'large';
  children: ReactNode;
};

/** What all cards look like: one task with its name, and the buttons that end it. The room around it stays at hand. */
export function CardWindow({ title, buttons, children, ...rest }: Props) {
  const say = useMessage();
  return (
    <Popover persist aria-label={say(title)} {...rest}>
      <div className="call-card__window">
        <h2 className="title">
          <Text id={title} />
        </h2>
        {children}
        {buttons && <div className="call-card__buttons">{buttons}</div>}
      </div>
    </Popover>
  );
}
