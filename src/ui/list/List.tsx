import { createContext, createElement, type HTMLAttributes, useContext } from 'react';
import { classes } from '../classes';
import './list.css';

type Props = HTMLAttributes<HTMLElement> & { elementType?: 'ul' | 'ol' | 'div' | 'nav' };

/** Whether the rows around here are entries of a real list. */
const EntriesContext = createContext(false);
export const useIsEntry = () => useContext(EntriesContext);

/** Rows below each other, made of `ListItem`. */
export function List({ elementType = 'ul', className, children, ...rest }: Props) {
  const isList = elementType !== 'div' && elementType !== 'nav' && !rest.role;
  return createElement(
    isList || elementType === 'nav' ? elementType : 'div',
    { className: classes('list', className), ...rest },
    <EntriesContext value={isList}>{children}</EntriesContext>,
  );
}
