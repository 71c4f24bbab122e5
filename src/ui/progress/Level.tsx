import type { CSSProperties } from 'react';
import { classes } from '../classes';
import './progress.css';

/** How loud something is, from 0 to 1. */
export function Level({ value, label, className }: { value: number; label: string; className?: string }) {
  const share = Math.round(Math.min(1, Math.max(0, value)) * 100);
  return (
    // biome-ignore lint/a11y/useSemanticElements: browsers draw their own <meter>
    <div
      className={classes('level', className)}
      style={{ '--value': `${share}%` } as CSSProperties}
      role="meter"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={share}
    />
  );
}
