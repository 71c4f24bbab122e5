import { type ReactNode, useLayoutEffect } from 'react';
import { classes } from '../classes';
import '../button/button.css';
import { useModalIds } from './ModalIds';

export type ToolbarStyle = 'right' | 'block' | 'center' | 'compact' | 'gap';

export function ModalHeader({ children }: { children?: ReactNode }) {
  return <header className="modal__header">{children}</header>;
}

/** Names the dialog. */
export function ModalTitle({ children }: { children?: ReactNode }) {
  return (
    <h2 id={useModalIds().title} className="modal__title">
      {children}
    </h2>
  );
}

export function ModalBody({ children, className }: { children?: ReactNode; className?: string }) {
  const { body, onBody } = useModalIds();
  useLayoutEffect(() => onBody?.(), [onBody]);
  return (
    <div id={body} className={classes('modal__body', className)}>
      {children}
    </div>
  );
}

/** The row of buttons that end the dialog. */
export function ModalFooter({
  toolbarStyle = 'right',
  toolbarClassName,
  children,
}: {
  toolbarStyle?: ToolbarStyle;
  toolbarClassName?: string;
  children?: ReactNode;
}) {
  return (
    <footer className="modal__footer">
      <div className={classes('button-toolbar', `button-toolbar--${toolbarStyle}`, toolbarClassName)}>
        {children}
      </div>
    </footer>
  );
}
