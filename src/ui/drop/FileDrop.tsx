import type { ReactNode } from 'react';
import { DropSheet } from './DropSheet';
import { useFileDrop } from './useFileDrop';

interface Props {
  /** Called with at least one file. */
  onFilesDropped: (files: File[]) => void;
  className?: string;
  disabled?: boolean;
  children?: ReactNode;
}

/** Takes files that are dropped on its content. A place that also lets them be chosen is a `DropZone`. */
export function FileDrop({ onFilesDropped, className, disabled, children }: Props) {
  const { isOver, zone } = useFileDrop(onFilesDropped, disabled);
  return (
    <div className={className} {...zone}>
      {children}
      {isOver && <DropSheet />}
    </div>
  );
}
