/*
 * Pairs an icon button with a file input: a click on the button is handed on to the input through
 * a ref, and the input reports the files through `onFiles`.
 */
import { useRef } from 'react';
import { IconButton } from '@/ui/button/IconButton';
import { FileInput } from '@/ui/drop/FileInput';
import type { IconName } from '@/ui/icon/Icon';

type Props = {
  icon: IconName;
  label: string;
  multiple?: boolean;
  onFiles: (files: readonly File[]) => void;
};

/** Opens the device's own dialog for choosing files. */
export function FilePickerButton({ icon, label, ...rest }: Props) {
  // Null until the input is mounted.
  const input = useRef<HTMLInputElement>(null);
  return (
    <>
      <IconButton icon={icon} size="small" label={label} onClick={() => input.current?.click()} />
      <FileInput ref={input} aria-label={label} {...rest} />
    </>
  );
}
