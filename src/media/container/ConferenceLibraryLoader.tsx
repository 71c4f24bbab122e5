import { type ReactNode, useEffect, useState } from 'react';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';

/** Shows its children once the conferencing library is there, or at once where it can't run. */
export function ConferenceLibraryLoader({ children }: { readonly children?: ReactNode }) {
  const [loading, setLoading] = useState(() => Platform.supportsVideo());
  useEffect(() => {
    if (!loading) return;
    import('../conferencing/library')
      .then(({ installConferencingLibrary }) => installConferencingLibrary())
      .catch((error) => Logger.error('ConferenceLibraryLoader', error))
      .finally(() => setLoading(false));
  }, [loading]);
  return loading ? null : children;
}
