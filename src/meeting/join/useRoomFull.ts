import { useCallback, useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { MediaConfigActions, VideoActions } from '@/media';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';

/** Whether the room is full but for the viewer, who may still be counted after a reload. */
function isFullForViewer(): boolean {
  const others = ParticipantStore.getViewing().filter(({ isCurrent }) => !isCurrent);
  return others.length >= (ConferenceCall.getParticipantLimit() ?? Number.POSITIVE_INFINITY);
}

/**
 * Whether the viewer finds no place: asked when they arrive, whenever they want to come in, and told by the service
 * when two wanted the last one at the same moment.
 */
export function useRoomFull(needsPlace: boolean) {
  const [isFull, setFull] = useState(isFullForViewer);
  const isRefused = useStore(ParticipantStore, ParticipantStore.hasFoundNoPlace);
  const hasPlace = useCallback(() => {
    const isNowFull = needsPlace && isFullForViewer() && !ParticipantStore.isCurrentOrganizer();
    setFull(isNowFull);
    return !isNowFull;
  }, [needsPlace]);
  useEffect(() => {
    if (!isRefused) return;
    void VideoActions.stop();
    MediaConfigActions.hangUp();
  }, [isRefused]);
  return { isFull: isFull || isRefused, hasPlace };
}
