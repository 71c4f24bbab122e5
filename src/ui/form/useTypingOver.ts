import { type FocusEvent, type MouseEvent, useRef } from 'react';

/**
 * Who comes into a field with a number types over what stands there, by mouse as by keyboard. A second press places the
 * cursor.
 */
export function useTypingOver() {
  const hasJustCome = useRef(false);
  return {
    onFocus: ({ currentTarget }: FocusEvent<HTMLInputElement>) => {
      hasJustCome.current = true;
      currentTarget.select();
    },
    onMouseUp: (event: MouseEvent<HTMLInputElement>) => {
      const { selectionStart, selectionEnd, value, type } = event.currentTarget;
      const hasChosen = selectionStart !== selectionEnd && selectionEnd! - selectionStart! < value.length;
      // A press would take away the selection that the focus has made.
      if (hasJustCome.current && !hasChosen) {
        // The arrows of such a field count on until they hear that the press has ended.
        if (type !== 'number') event.preventDefault();
        event.currentTarget.select();
      }
      hasJustCome.current = false;
    },
  };
}
