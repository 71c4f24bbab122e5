import type { MouseEventHandler, ReactNode } from 'react';
import { IconButton } from '../button/IconButton';
import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';
import { useMessage } from '../text';
import './notice.css';

type Props = {
  /** "live": it goes on now; "waiting": somebody waits; "danger": something is wrong. */
  kind?: 'live' | 'waiting' | 'danger';
  icon?: IconName;
  className?: string;
  /** `NoticeAction`s, the main one last. */
  actions?: ReactNode;
  onClose?: () => void;
  children: ReactNode;
};

/** One line in a room, about what lasts or asks for an answer. What is only news is a toast. */
export function Notice({ kind, icon, className, actions, onClose, children }: Props) {
  const say = useMessage();
  return (
    <section className={classes('notice', kind && `notice--${kind}`, className)} role="status">
      <Icon name={icon ?? false} size="small" />
      <span className="notice__text">{children}</span>
      {actions}
      {onClose && <IconButton icon="remove" size="xsmall" label={say('buttons.close')} onClick={onClose} />}
    </section>
  );
}

type ActionProps = {
  id?: string;
  title?: string | undefined;
  isMain?: boolean;
  disabled?: boolean;
  onClick: MouseEventHandler<HTMLButtonElement>;
  children: ReactNode;
};

export const NoticeAction = ({ isMain = false, children, ...button }: ActionProps) => (
  <button type="button" className={classes('notice__do', isMain && 'notice__do--first')} {...button}>
    {children}
  </button>
);
