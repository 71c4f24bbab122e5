import type { MouseEvent } from 'react';

interface Press<E extends HTMLElement> {
  disabled?: boolean | undefined;
  onClick?: ((event: MouseEvent<E>) => void) | undefined;
}

/**
 * What a button gets in place of `disabled` and `onClick`. A disabled button loses the focus, so whoever pressed it by
 * keyboard would have to start again at the top of the page: this one keeps its place and only does nothing.
 */
export const pressable = <E extends HTMLElement = HTMLButtonElement>({ disabled, onClick }: Press<E>) => ({
  'aria-disabled': disabled || undefined,
  onClick: disabled
    ? (event: MouseEvent<E>) => {
        event.preventDefault();
        event.stopPropagation();
      }
    : onClick,
});
