/*
 * Draws a single element of the chosen tag, whose look comes from modifier classes built out of
 * colour and size; other HTML attributes pass straight through to it.
 */
import { createElement, type HTMLAttributes } from 'react';
import { classes } from '../classes';
import './bar.css';

type Props = Omit<HTMLAttributes<HTMLElement>, 'color'> & {
  color?: 'primary' | 'dark' | 'accent' | 'success' | 'info' | 'warning' | 'error';
  size?: 'small' | 'large';
  elementType?: 'div' | 'header' | 'footer' | 'nav';
};

/** A horizontal bar. */
export function Bar({ color, size, elementType = 'div', className, ...rest }: Props) {
  return createElement(elementType, {
    className: classes('bar', color && `bar--${color}`, size && `bar--${size}`, className),
    ...rest,
  });
}
