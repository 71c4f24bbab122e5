import { useEffect } from 'react';
import { VideoType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { MediaStreamStore } from '@/media';
import { ConferenceCall } from '@/meeting/state';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { WhiteboardStore } from './WhiteboardStore';

function whoDraws(): 'viewer' | 'others' | undefined {
  const id = ConferenceCall.getParticipantId();
  if (id === undefined) return undefined;
  if (WhiteboardStore.isAnnotationActive()) return 'viewer';
  const board = WhiteboardStore.getVideoWhiteboardId(VideoType.DESKTOP, id);
  return WhiteboardStore.hasShapes(board) ? 'others' : undefined;
}

const WHY = {
  viewer: 'toast.enable_screenshare_preview_annotation_active',
  others: 'toast.enable_screenshare_preview_another_user',
} as const;

/** Who draws on the screen that the viewer shares, if anybody does. */
export function useOwnShareDrawer(): 'viewer' | 'others' | undefined {
  const who = useStore(WhiteboardStore, whoDraws);
  const isSharing = useStore(MediaStreamStore, MediaStreamStore.isScreenSharing);
  return isSharing ? who : undefined;
}

/** Whether somebody draws on the screen that the viewer shares: then they see it with the drawing, and are told why. */
export function useOwnShareDrawn(): boolean {
  const who = useOwnShareDrawer();
  const isDrawn = who !== undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: said once, when the picture comes
  useEffect(() => {
    if (isDrawn) Toasts.info(<Text id={WHY[who]} />, { toastId: 'own-share-drawn' });
  }, [isDrawn]);
  return isDrawn;
}
