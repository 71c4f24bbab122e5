import { type ReactNode, useContext } from 'react';
import type { Message } from '@/locales';
import { classes } from '../classes';
import { useMessage } from '../text';
import { TabsContext } from './TabsContext';

export type TabProps = {
  /** What `Tabs` knows it by. */
  name: string;
  id?: string;
  /** The id of the panel that it shows. */
  'aria-controls'?: string;
  'aria-label'?: string;
  className?: string;
  /** A hover text. */
  tooltipMessage?: Message;
  disabled?: boolean;
  /** Whether this is the current tab, whatever `Tabs` holds. */
  active?: boolean;
  /** Called in place of choosing the tab. */
  onClick?: () => void;
  children?: ReactNode;
};

/** One tab of `Tabs`. */
export function Tab({ name, className, tooltipMessage, active, onClick, children, ...rest }: TabProps) {
  const tabs = useContext(TabsContext);
  const say = useMessage();
  const isActive = active ?? Boolean(name && tabs.current === name);
  return (
    <button
      type="button"
      role="tab"
      className={classes('tabs__item', isActive && 'active', className)}
      title={tooltipMessage && say(tooltipMessage)}
      aria-selected={isActive}
      tabIndex={isActive || !tabs.current ? 0 : -1}
      onClick={() => (onClick ? onClick() : tabs.select(name))}
      {...rest}
    >
      {children}
    </button>
  );
}
