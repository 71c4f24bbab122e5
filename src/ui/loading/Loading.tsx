import type { ReactNode } from 'react';
import { classes } from '../classes';
import { useTimedFlag } from '../useTimedFlag';
import './loading.css';

type Props = {
  id?: string;
  /** A line under the dots. */
  text?: ReactNode;
  /** Takes a place of its own on the page. */
  expanded?: boolean;
  /** In the middle of its container. */
  centered?: boolean;
  /** For dark grounds. */
  invert?: boolean;
  block?: boolean;
  box?: boolean;
  size?: 'small' | 'medium';
  /** False leaves only the dots. */
  wrapper?: boolean;
  /** Whether it lies over its container while `overlayActive`. */
  overlay?: boolean;
  overlayActive?: boolean;
  style?: 'default' | 'simple';
  /** Milliseconds before anything shows: quick work needs no sign. */
  delay?: number;
  overlayClassName?: string;
  /** Takes the place of the dots. */
  children?: ReactNode;
};

function Spinner({
  size,
  style,
  invert,
  block,
  delay,
}: Required<Pick<Props, 'size' | 'style' | 'delay'>> & Props) {
  const [waiting] = useTimedFlag(delay, delay > 0);
  if (waiting) return null;
  return (
    <span
      className={classes(
        'loading',
        `loading--${size}`,
        `loading--${style}`,
        invert && 'loading--invert',
        block && 'loading--block',
      )}
    >
      <span className="loading__inner" />
    </span>
  );
}

/** Work is under way. */
export function Loading({
  id,
  text,
  expanded = false,
  centered = false,
  invert = false,
  block = false,
  box = false,
  size = 'medium',
  wrapper = true,
  overlay = false,
  overlayActive = false,
  style = 'default',
  delay = 0,
  overlayClassName,
  children,
}: Props) {
  const spinner = <Spinner size={size} style={style} invert={invert} block={block} delay={delay} />;
  if (!wrapper && !overlay) return spinner;
  const place = (
    <div
      id={id}
      className={classes(
        overlayClassName,
        overlay && 'loading__overlay',
        overlayActive && 'active',
        wrapper && 'loading__wrapper',
        wrapper && box && 'loading__wrapper--box',
        wrapper && (invert || box) && 'loading__wrapper--invert',
        wrapper && !expanded && !centered && !overlay && 'loading__wrapper--static',
      )}
    >
      {children ?? spinner}
      {text && <p>{text}</p>}
    </div>
  );
  return expanded ? <div className="loading__body">{place}</div> : place;
}
