import type { ButtonHTMLAttributes, ReactNode, Ref } from 'react';
import { Badge } from '../badge/Badge';
import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';
import './control-bar.css';

type Props = ButtonHTMLAttributes<HTMLButtonElement> & {
  icon: IconName;
  /** The word under the glyph. */
  label: ReactNode;
  /** "live" is on, "off" is off; "open" shows its panel; "hand" is up; "leave" ends it. */
  state?: 'live' | 'off' | 'open' | 'hand' | 'leave';
  count?: number;
  /** People wait: the number is amber. */
  waiting?: boolean;
  ref?: Ref<HTMLButtonElement>;
};

/** One control: a glyph with its word. `state` "live" and "off" also say so to those who listen. */
export function Control({ icon, label, state, count, waiting, className, children, ...rest }: Props) {
  return (
    <button
      type="button"
      className={classes('control-bar__item', state && `control-bar__item--${state}`, className)}
      aria-pressed={state === 'live' ? true : state === 'off' ? false : undefined}
      {...rest}
    >
      <Icon name={icon} />
      <span className="control-bar__word">{label}</span>
      {Boolean(count) && <Badge kind={waiting ? 'waiting' : 'count'}>{count}</Badge>}
      {children}
    </button>
  );
}
