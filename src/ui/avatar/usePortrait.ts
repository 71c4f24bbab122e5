import { useState } from 'react';
import { AvatarHelpers } from './AvatarHelpers';

/** What an `img` needs to show somebody's portrait. Nothing where letters stand in its place, as for a broken one. */
export function usePortrait(src: string | null | undefined) {
  const [broken, setBroken] = useState<string>();
  if (!src || src === broken || AvatarHelpers.hasDefaultAvatar(src)) return undefined;
  return { src, onError: () => setBroken(src) };
}
