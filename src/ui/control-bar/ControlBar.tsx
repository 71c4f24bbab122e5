import type { ReactNode } from 'react';
import { classes } from '../classes';
import { useTheme } from '../contexts';
import './control-bar.css';

type Props = {
  /** What the controls are for. */
  label: string;
  className?: string;
  /** One to three `ControlGroup`s: left, middle, right. */
  children: ReactNode;
};

/** The line of controls of a room. A site's theme may hide the words. */
export function ControlBar({ label, className, children }: Props) {
  const { navbarHideLabels } = useTheme();
  return (
    <div
      className={classes('control-bar', navbarHideLabels && 'control-bar--icons', className)}
      role="toolbar"
      aria-label={label}
    >
      {children}
    </div>
  );
}

export function ControlGroup({ children }: { children?: ReactNode }) {
  return <div className="control-bar__group">{children}</div>;
}
