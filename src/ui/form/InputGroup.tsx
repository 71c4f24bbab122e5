import type { ReactNode } from 'react';
import { classes } from '../classes';
import './field.css';
import './input-group.css';

/** An input and what belongs to it: its children are the input and elements of class "input-group__addon". */
export function InputGroup({ className, children }: { className?: string; children: ReactNode }) {
  return <div className={classes('input-group', className)}>{children}</div>;
}
