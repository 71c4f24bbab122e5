/*
 * Lays out the top, middle and bottom of a popover as elements that keep no state. They don't read
 * the anchor, so the header's button closes nothing by itself: it calls the handler it was given,
 * without the click event, and isn't drawn when there is none.
 */
import type { ReactNode } from 'react';
import { IconButton } from '../button/IconButton';
import { classes } from '../classes';
import { useMessage } from '../text';

type Props = { className?: string; children?: ReactNode };

export function PopoverHeader({ className, onClose, children }: Props & { onClose?: () => void }) {
  const say = useMessage();
  return (
    <header className={classes('popover__header', className)}>
      {children}
      {onClose && (
        <IconButton
          className="popover__close"
          icon="remove"
          size="small"
          label={say('aria-label.close_popover')}
          onClick={() => onClose()}
        />
      )}
    </header>
  );
}

export function PopoverBody({ className, children }: Props) {
  return <div className={classes('popover__body', className)}>{children}</div>;
}

export function PopoverFooter({ className, children }: Props) {
  return <footer className={classes('popover__footer', className)}>{children}</footer>;
}
