/*
 * Lays a notice out in a `Bar`: icon and message at the start, the notice's buttons at the end.
 * Props not named here go on to `NoticeButtons`, not to the bar.
 */
import type { ReactNode } from 'react';
import { NoticeButtons, type NoticeButtonsProps } from '../alert/NoticeButtons';
import { Icon, type IconName } from '../icon/Icon';
import { useMessage } from '../text';
import { Bar } from './Bar';

type Props = NoticeButtonsProps & {
  id?: string;
  color?: 'accent' | 'success' | 'info' | 'warning' | 'error';
  size?: 'small' | 'large';
  icon?: IconName | false;
  /**
   * Replaces the default border class instead of adding to it, so a caller who wants both must
   * pass both.
   */
  className?: string;
  message?: ReactNode;
  messageClassName?: string;
};

/** A notice across the whole page. It never hides by itself. */
export function NotificationBar({
  id,
  color = 'warning',
  size = 'large',
  icon = 'warning',
  className = 'bar--bordered-bottom',
  message,
  messageClassName,
  ...buttons
}: Props) {
  const say = useMessage();
  return (
    <Bar id={id} color={color} size={size} className={className} role="status">
      <div className="bar__message">
        <Icon name={icon} />
        <span className={messageClassName}>{message}</span>
      </div>
      <NoticeButtons {...buttons} className="bar__end" closeLabel={say('buttons.close')} />
    </Bar>
  );
}
