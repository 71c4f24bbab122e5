import type { CSSProperties } from 'react';
import { classes } from '../classes';
import './loading.css';

/** A grey line in the shape of what comes. */
export function Skeleton({ width, className }: { width?: CSSProperties['width']; className?: string }) {
  return <span className={classes('skeleton', className)} style={{ width }} aria-hidden="true" />;
}
