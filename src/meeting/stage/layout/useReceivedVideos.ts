import { useEffect } from 'react';
import { VideoType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { VideoActions, VideoStore } from '@/media';
import type { Arrangement } from './arrange';

/** Asks only for the videos that are on the screen, and for the large one sharp. Without cameras a screen is left. */
export function useReceivedVideos(
  { participantIds, largeId }: Arrangement,
  { isSharing, isVideoShown, hasTiles }: { isSharing: boolean; isVideoShown: boolean; hasTiles: boolean },
): void {
  const isReady = useStore(VideoStore, VideoStore.isVideoReady);
  useEffect(() => {
    if (!isReady) return;
    const selected = hasTiles && isVideoShown ? participantIds : [];
    const onStage = largeId !== undefined && (isSharing || isVideoShown) ? [largeId] : [];
    VideoActions.selectParticipants(
      { selected, onStage },
      {
        onStageType: isSharing ? VideoType.DESKTOP : VideoType.CAMERA,
        totalTiles: Math.max(1, selected.length + onStage.length),
      },
    );
  }, [isReady, participantIds, largeId, isSharing, isVideoShown, hasTiles]);
}
