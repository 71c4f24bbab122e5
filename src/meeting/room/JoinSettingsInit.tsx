import { type ReactNode, useEffect, useState } from 'react';
import { MediaDeviceActions } from '@/media';
import { joinDefaults, presenceBeforeReload } from '@/meeting/join';
import { ConferenceCall } from '@/meeting/state';
import { Loading } from '@/ui/loading/Loading';

/**
 * Works out once whether the viewer comes in with microphone and camera, before anything asks for them. The stores may
 * still hold what was decided for an earlier meeting.
 */
export function JoinSettingsInit({ children }: { children: ReactNode }) {
  const [isDone, setDone] = useState(false);
  useEffect(() => {
    MediaDeviceActions.initJoinSettings(
      joinDefaults({ isModerator: ConferenceCall.isModerator(), before: presenceBeforeReload() }),
    );
    setDone(true);
  }, []);
  return isDone ? children : <Loading centered />;
}
