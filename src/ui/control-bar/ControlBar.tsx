import { type HTMLAttributes, type KeyboardEvent, type ReactNode, useRef } from 'react';
import { classes } from '../classes';
import { useTheme } from '../contexts';
import { usePressesUnderMenu } from './usePressesUnderMenu';
import { useRoomForWords } from './useRoomForWords';
import './control-bar.css';

type Props = HTMLAttributes<HTMLDivElement> & {
  /** What the controls are for. */
  label: string;
  /** One to three `ControlGroup`s: left, middle, right. */
  children: ReactNode;
};

const STEPS: Readonly<Record<string, number>> = { ArrowLeft: -1, ArrowRight: 1 };

/** The arrow keys go from control to control, as Tab does. What a menu hears is not meant for the bar. */
function walk(event: KeyboardEvent<HTMLElement>): void {
  const { key, currentTarget: bar, target } = event;
  const step = STEPS[key];
  if (!step || !bar.contains(target as Node)) return;
  const controls = [...bar.querySelectorAll<HTMLElement>('button:not(:disabled)')];
  const at = controls.findIndex((control) => control.contains(target as Node));
  if (at < 0) return;
  event.preventDefault();
  controls.at((at + step) % controls.length)?.focus();
}

/** The line of controls of a room. A site's theme may hide the words. */
export function ControlBar({ label, className, children, ...rest }: Props) {
  const { navbarHideLabels } = useTheme();
  const bar = useRef<HTMLDivElement>(null);
  usePressesUnderMenu(bar);
  useRoomForWords(bar);
  return (
    <div
      ref={bar}
      className={classes('control-bar', navbarHideLabels && 'control-bar--icons', className)}
      role="toolbar"
      aria-label={label}
      onKeyDown={walk}
      {...rest}
    >
      {children}
    </div>
  );
}

export function ControlGroup({ children }: { children?: ReactNode }) {
  return <div className="control-bar__group">{children}</div>;
}
