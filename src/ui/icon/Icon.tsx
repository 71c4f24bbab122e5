import type { MouseEventHandler } from 'react';
import { classes } from '../classes';
import { late } from '../loading/late';
import { shapes } from './firstShapes';
import type { IconName } from './glyphs';
import './icon.css';

export type { IconName };

export type IconProps = {
  /** False draws nothing. */
  name: IconName | false;
  /** Air between the glyph and the words beside it, where they stand in one line of text. */
  space?: 'after' | 'before' | 'after-2x';
  size?: 'small' | 'large';
  color?: 'accent' | 'success' | 'warning' | 'error' | 'muted';
  inline?: boolean;
  /** What the glyph says when no words beside it do; also its hover text. */
  title?: string;
  className?: string;
  onClick?: MouseEventHandler<SVGSVGElement>;
};

/** Before the sign-in only its own glyphs are here: a page that draws another gets them all. */
const LatePath = late<{ name: IconName }>(
  async () => {
    await Promise.all([import('./pageShapes'), import('./shapes')]);
    return ({ name }) => <path d={shapes[name]} />;
  },
  { failed: null },
);

/** A glyph. Without a `title` it is decoration: the words beside it, or the button's label, speak for it. */
export function Icon({ name, space, size, color, inline, title, className, onClick }: IconProps) {
  if (!name) return null;
  return (
    <svg
      className={classes(
        'icon',
        `icon-${name}`,
        size && `icon--${size}`,
        color && `icon--${color}`,
        (inline || space) && 'icon--inline',
        space && `icon--${space}`,
        className,
      )}
      viewBox="0 0 24 24"
      role={title ? 'img' : undefined}
      aria-label={title}
      aria-hidden={title ? undefined : true}
      focusable="false"
      onClick={onClick}
    >
      {title && <title>{title}</title>}
      {shapes[name] ? <path d={shapes[name]} /> : <LatePath name={name} />}
    </svg>
  );
}
