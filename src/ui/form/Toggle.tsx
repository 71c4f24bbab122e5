import type { ReactNode } from 'react';
import { classes } from '../classes';
import { Choice } from './Choice';

type Props = {
  checked: boolean;
  /** Called on each flip; the owner flips its own state. */
  onChange: () => void;
  disabled?: boolean;
  name?: string;
  title?: string;
  /** "left" puts the words at the left edge and the switch at the right one. */
  toggleType?: 'small' | 'small left' | 'small inline';
  id?: string;
  'aria-label'?: string;
  'aria-labelledby'?: string;
  className?: string;
  children?: ReactNode;
};

/** An on/off switch that works at once. */
export function Toggle({ toggleType, onChange, className, ...rest }: Props) {
  const isLeft = toggleType?.includes('left') && Boolean(rest.children);
  return (
    <Choice
      kind="switch"
      className={classes(isLeft && 'choice--left', className)}
      onChange={() => onChange()}
      {...rest}
    />
  );
}
