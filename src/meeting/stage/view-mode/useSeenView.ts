import { InCallViewType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { InCallViewStore, ParticipantSection, Presentations } from '@/meeting/state';
import { useOwnShareDrawer } from '@/meeting/whiteboard';
import { looksAtOthers } from '../layout/arrange';

const { GALLERY, TILES_BOTTOM } = InCallViewType;

/**
 * The arrangement that the viewer sees, which isn't always the one that they have chosen: who shares their screen
 * looks at the gallery, and who may not have the gallery looks at the stage.
 */
export function useSeenView(isGalleryMode: boolean): InCallViewType {
  const view = useStore(InCallViewStore, InCallViewStore.getActiveViewType);
  const isPresenting = useStore(
    Presentations,
    () => Presentations.getContent(Presentations.getActive()) !== undefined,
  );
  const isOwnShareDrawn = useOwnShareDrawer() !== undefined;
  const isAmongOthers = useStore(ParticipantSection, () => looksAtOthers({ isPresenting, isOwnShareDrawn }));
  if (isGalleryMode || isAmongOthers) return GALLERY;
  return view === GALLERY ? TILES_BOTTOM : view;
}
