import { type ChangeEvent, useRef } from 'react';
import { IconButton } from '@/ui/button/IconButton';
import type { IconName } from '@/ui/icon/Icon';

type Props = {
  icon: IconName;
  label: string;
  multiple?: boolean;
  onFiles: (files: readonly File[]) => void;
};

/** Opens the device's own dialog for choosing files. */
export function FilePickerButton({ icon, label, multiple, onFiles }: Props) {
  const input = useRef<HTMLInputElement>(null);
  const take = ({ currentTarget }: ChangeEvent<HTMLInputElement>) => {
    const files = [...(currentTarget.files ?? [])];
    // The same file can be chosen again.
    currentTarget.value = '';
    if (files.length > 0) onFiles(files);
  };
  return (
    <>
      <IconButton icon={icon} size="small" label={label} onClick={() => input.current?.click()} />
      <input ref={input} type="file" hidden multiple={multiple} aria-label={label} onChange={take} />
    </>
  );
}
