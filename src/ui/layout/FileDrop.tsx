import type { ReactNode } from 'react';
import { useFileDrop } from '../drop/useFileDrop';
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

/** Takes files that are dropped on its content. A place that also lets them be chosen is a `DropZone`. */
export function FileDrop({ onFilesDropped, className = 'file-drop', disabled, children }: Props) {
  const { isOver, zone } = useFileDrop(onFilesDropped, disabled);
  return (
    <div className={className} {...zone}>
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
