import { type ReactNode, type Ref, useId } from 'react';
import { IconButton } from '../button/IconButton';
import { classes } from '../classes';
import { useMessage } from '../text';
import './room.css';

type Props = {
  title: ReactNode;
  /** Without it there is no way to close the panel. */
  onClose?: () => void;
  /** Stays above what scrolls. */
  top?: ReactNode;
  /** Stays below it: where a message is written. */
  foot?: ReactNode;
  /** The children bring `panel__top`, `panel__body` and `panel__foot` themselves. */
  whole?: boolean;
  id?: string;
  className?: string;
  onClickCapture?: () => void;
  ref?: Ref<HTMLElement>;
  children?: ReactNode;
};

/** A column beside the stage; on a phone it covers the page, one step back. */
export function Panel({ title, onClose, top, foot, whole, className, children, ...rest }: Props) {
  const titleId = useId();
  const say = useMessage();
  const close = say('aria-label.sidebar.close');
  return (
    <aside className={classes('panel', className)} aria-labelledby={titleId} {...rest}>
      <header className="panel__head">
        {onClose && (
          <IconButton className="panel__back" icon="chevron-left" label={close} onClick={onClose} />
        )}
        <h2 className="strong" id={titleId}>
          {title}
        </h2>
        {onClose && <IconButton className="panel__close" icon="remove" label={close} onClick={onClose} />}
      </header>
      {top && <div className="panel__top">{top}</div>}
      {whole ? children : <div className="panel__body">{children}</div>}
      {foot && <footer className="panel__foot">{foot}</footer>}
    </aside>
  );
}
