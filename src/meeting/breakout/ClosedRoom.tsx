import { useEffect, useState } from 'react';
import { SessionKeys } from '@/core/constants';
import { Platform } from '@/core/platform';
import { presenceBeforeReload } from '@/meeting/join/presence';
import { ConferenceCall, goWhenOnline } from '@/meeting/state';
import { Loading } from '@/ui/loading/Loading';

/** How long a page that is on its way already needs at most. */
const ON_THE_WAY_MS = 1_500;

/**
 * The room has closed while the viewer was cut off from it, or their page was loaded anew: they find the others again,
 * and are there as they were here.
 */
export function ClosedRoom() {
  // at once: the call that ends here forgets it
  const [presence] = useState(presenceBeforeReload);
  useEffect(() => {
    const path = ConferenceCall.get('primary_path');
    if (!path) return undefined;
    const timer = setTimeout(() => {
      if (presence && !Platform.getSessionValue(SessionKeys.ROOM_CHANGE))
        Platform.setSessionValue(SessionKeys.ROOM_CHANGE, JSON.stringify(presence));
      goWhenOnline(path);
    }, ON_THE_WAY_MS);
    return () => clearTimeout(timer);
  }, [presence]);
  return <Loading centered />;
}
