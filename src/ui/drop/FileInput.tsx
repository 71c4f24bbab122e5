import type { Ref } from 'react';

type Props = {
  /** The button that people see opens the choice: `input.current?.click()`. */
  ref: Ref<HTMLInputElement>;
  /** Never an empty list. */
  onFiles: (files: File[]) => void;
  accept?: string | undefined;
  multiple?: boolean;
  'aria-label'?: string;
};

/** The device's own dialog for choosing files. */
export const FileInput = ({ onFiles, ...rest }: Props) => (
  <input
    type="file"
    hidden
    {...rest}
    // it may lie in the very button that opens it
    onClick={(event) => event.stopPropagation()}
    onChange={({ target }) => {
      const files = [...(target.files ?? [])];
      // the same file can be chosen again
      target.value = '';
      if (files.length > 0) onFiles(files);
    }}
  />
);
