import { type ReactNode, useId } from 'react';
import { IconButton } from '../button/IconButton';
import { classes } from '../classes';
import { useMessage } from '../text';
import './room.css';

type Props = {
  title: ReactNode;
  onClose: () => void;
  /** Stays above what scrolls. */
  top?: ReactNode;
  /** Stays below it: where a message is written. */
  foot?: ReactNode;
  id?: string;
  className?: string;
  children?: ReactNode;
};

/** A column beside the stage; on a phone it covers the page, one step back. */
export function Panel({ title, onClose, top, foot, id, className, children }: Props) {
  const titleId = useId();
  const say = useMessage();
  const close = say('aria-label.sidebar.close');
  return (
    <aside id={id} className={classes('panel', className)} aria-labelledby={titleId}>
      <header className="panel__head">
        <IconButton className="panel__back" icon="chevron-left" label={close} onClick={onClose} />
        <h2 className="strong" id={titleId}>
          {title}
        </h2>
        <IconButton className="panel__close" icon="remove" label={close} onClick={onClose} />
      </header>
      {top && <div className="panel__top">{top}</div>}
      <div className="panel__body">{children}</div>
      {foot && <footer className="panel__foot">{foot}</footer>}
    </aside>
  );
}
