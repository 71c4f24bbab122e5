import { type DragEvent, useRef, useState } from 'react';

const holdsFiles = ({ dataTransfer }: DragEvent) => dataTransfer.types.includes('Files');

/** The files of a drop; a folder looks like one, but can't be read. */
export const filesOf = ({ items }: DataTransfer) =>
  [...items]
    .filter((item) => item.kind === 'file' && !item.webkitGetAsEntry?.()?.isDirectory)
    .map((item) => item.getAsFile())
    .filter((file) => file !== null);

/**
 * Lets an element take the files that are dropped on it: `zone` holds its properties. Of zones inside each other
 * the innermost takes them; a disabled one leaves them to those around it.
 */
export function useFileDrop(onFiles: (files: File[]) => void, disabled = false) {
  const [isOver, setOver] = useState(false);
  // Safari doesn't say where a drag goes on leaving, so the elements entered and not yet left are counted.
  const entered = useRef(new Set<EventTarget>());

  const take = (event: DragEvent) => {
    if (!holdsFiles(event)) return false;
    if (!disabled) {
      event.preventDefault();
      event.stopPropagation();
    }
    return true;
  };
  const end = () => {
    entered.current.clear();
    setOver(false);
  };

  const zone = {
    'data-file-drop': '',
    onDragEnter: (event: DragEvent) => {
      if (!take(event)) return;
      entered.current.add(event.target);
      setOver(true);
    },
    onDragOver: (event: DragEvent) => {
      if (take(event) && !disabled) event.dataTransfer.dropEffect = 'copy';
    },
    onDragLeave: (event: DragEvent) => {
      if (!take(event)) return;
      entered.current.delete(event.target);
      for (const element of entered.current)
        if (!event.currentTarget.contains(element as Element)) entered.current.delete(element);
      if (!entered.current.size) end();
    },
    onDrop: (event: DragEvent) => {
      // an editor of text takes pictures by itself
      const isTaken = event.isDefaultPrevented();
      if (!take(event)) return;
      end();
      const files = disabled || isTaken ? [] : filesOf(event.dataTransfer);
      if (files.length) onFiles(files);
    },
  };
  return { isOver: isOver && !disabled, zone };
}
