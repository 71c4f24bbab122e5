import { type DragEvent, type ReactNode, useRef, useState } from 'react';
import { Icon } from '../icon/Icon';
import { Text } from '../text';
import './file-drop.css';

interface Props {
  /** Called with at least one file. */
  onFilesDropped: (files: File[]) => void;
  className?: string;
  disabled?: boolean;
  children?: ReactNode;
}

const holdsFiles = ({ dataTransfer }: DragEvent) => dataTransfer.types.includes('Files');

/** The files of a drop; a folder looks like one, but can't be read. */
const filesOf = ({ items }: DataTransfer) =>
  [...items]
    .filter((item) => item.kind === 'file' && !item.webkitGetAsEntry?.()?.isDirectory)
    .map((item) => item.getAsFile())
    .filter((file) => file !== null);

/** Takes files that are dropped on its content. Of zones inside each other the innermost takes them. */
export function FileDrop({ onFilesDropped, className = 'file-drop', disabled, children }: Props) {
  const [isOver, setOver] = useState(false);
  // Safari doesn't say where a drag goes on leaving, so the elements entered and not yet left are counted.
  const entered = useRef(new Set<EventTarget>());
  // the same element either way: what is in it must not begin anew
  if (disabled) return <div className={className}>{children}</div>;

  const take = (event: DragEvent) => {
    if (!holdsFiles(event)) return false;
    event.preventDefault();
    event.stopPropagation();
    return true;
  };
  const end = () => {
    entered.current.clear();
    setOver(false);
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: dropping is a shortcut beside a button that does the same
    <div
      className={className}
      data-file-drop=""
      onDragEnter={(event) => {
        if (!take(event)) return;
        entered.current.add(event.target);
        setOver(true);
      }}
      onDragOver={(event) => {
        if (take(event)) event.dataTransfer.dropEffect = 'copy';
      }}
      onDragLeave={(event) => {
        if (!take(event)) return;
        entered.current.delete(event.target);
        for (const element of entered.current)
          if (!event.currentTarget.contains(element as Element)) entered.current.delete(element);
        if (!entered.current.size) end();
      }}
      onDrop={(event) => {
        if (!take(event)) return;
        end();
        const files = filesOf(event.dataTransfer);
        if (files.length) onFilesDropped(files);
      }}
    >
      {children}
      {isOver && (
        <div className="file-drop__overlay">
          <Icon name="file" />
          <p className="strong">
            <Text id="label.upload_file" />
          </p>
        </div>
      )}
    </div>
  );
}
