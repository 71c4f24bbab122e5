import {
  type ComponentProps,
  createElement,
  isValidElement,
  type MouseEvent,
  type ReactElement,
  type ReactNode,
} from 'react';
import type { Message } from '@/locales';
import { Badge } from '../badge/Badge';
import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';
import { Text, useMessage } from '../text';
import { Tooltip } from '../tooltip/Tooltip';
import './control-bar.css';

type Props = Omit<ComponentProps<'button'>, 'type' | 'color' | 'ref'> & {
  /** The words of a "label" work the field that is written inside. */
  elementType?: 'button' | 'label';
  icon?: IconName | ReactElement;
  label?: Message;
  /** In place of `label`: a name, say. */
  labelText?: string;
  hideLabel?: boolean;
  /** What a press does, or why it does nothing now. */
  tooltip?: Message;
  tooltipPosition?: 'top' | 'bottom' | 'left' | 'right';
  /** "live" is on, "off" is off; "open" or "closed" is its panel; "hand" is up; "leave" ends it. */
  state?: 'live' | 'off' | 'open' | 'closed' | 'hand' | 'leave';
  /** True is a dot. */
  badge?: number | boolean;
  /** People wait: the badge is amber. */
  isWaiting?: boolean;
  /** How many there are: no news, only a number. A badge takes its place. */
  count?: number;
  /** False: it only tells something. */
  selectable?: boolean;
  children?: ReactNode;
};

/**
 * One thing in the bar of a room: a glyph with its word, and a text that explains it. While it is disabled it can
 * still be reached, or nobody could ask it why.
 */
export function ButtonBarItem({
  elementType = 'button',
  icon,
  label,
  labelText,
  hideLabel = false,
  tooltip,
  tooltipPosition = 'top',
  state,
  badge,
  isWaiting = false,
  count,
  selectable = true,
  disabled = false,
  className,
  onClick,
  children,
  ...rest
}: Props) {
  const say = useMessage();
  const element = selectable ? elementType : 'div';
  // the bare number tells nothing to those who don't see its colour
  const news =
    !isWaiting && typeof badge === 'number' && badge > 0 && `(${say('button_bar.news', { count: badge })})`;
  const isSwitch = element === 'button' && (state === 'live' || state === 'off');
  const item = createElement(
    element,
    {
      'aria-pressed': isSwitch ? state === 'live' : undefined,
      'aria-expanded': state === 'open' || (state === 'closed' ? false : undefined),
      'aria-description': classes(tooltip && say(tooltip), news) || undefined,
      ...rest,
      type: element === 'button' ? element : undefined,
      className: classes(
        'control-bar__item',
        state && `control-bar__item--${state}`,
        !selectable && 'control-bar__item--still',
        hideLabel && 'control-bar__item--wordless',
        className,
      ),
      'aria-disabled': disabled || undefined,
      onClick: (event: MouseEvent<HTMLButtonElement>) => {
        if (!disabled) onClick?.(event);
      },
    },
    isValidElement(icon) ? icon : icon && <Icon name={icon as IconName} />,
    (label || labelText) && (
      <span className="control-bar__word">{labelText ?? (label && <Text id={label} />)}</span>
    ),
    Boolean(badge) && (
      <Badge kind={isWaiting ? 'waiting' : 'count'} className={badge === true ? 'badge--dot' : undefined}>
        {badge !== true && badge}
      </Badge>
    ),
    !badge && Boolean(count) && <Badge kind="plain">{count}</Badge>,
    children,
  );
  return (
    <Tooltip text={tooltip} placement={tooltipPosition} ariaHidden>
      {item}
    </Tooltip>
  );
}
