import { useEffect, useState } from 'react';

/** What a cover can be. */
export const PICTURES = 'image/gif,image/jpeg,image/png';

/** A picture that was chosen, as an address that the page can show. */
export function usePreview(file: File | undefined) {
  const [address, setAddress] = useState<string>();
  useEffect(() => {
    if (!file) return undefined;
    const url = URL.createObjectURL(file);
    setAddress(url);
    return () => URL.revokeObjectURL(url);
  }, [file]);
  return file && address;
}
