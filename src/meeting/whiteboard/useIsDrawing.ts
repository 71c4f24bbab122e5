import { useSyncExternalStore } from 'react';
import { WhiteboardStore } from './WhiteboardStore';

const EVENTS = ['CHANGE', 'WHITEBOARD_DRAW', 'WHITEBOARD_UPDATE_VECTOR'] as const;

function follow(changed: () => void) {
  const ends = EVENTS.map((event) => WhiteboardStore.listen(event, changed));
  return () => {
    for (const end of ends) end();
  };
}

/** Whether the viewer has a stroke or a shape in hand just now. */
export const useIsDrawing = (): boolean => useSyncExternalStore(follow, WhiteboardStore.isDrawing);
