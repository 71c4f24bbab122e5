import { Presentations } from '@/meeting/state';
import { LateSharedWhiteboard } from './LateSharedWhiteboard';
import { WhiteboardActions } from './WhiteboardActions';
import { WhiteboardStore } from './WhiteboardStore';

/** Gives the meeting's board its place on the stage. */
Presentations.add('whiteboard', {
  store: WhiteboardStore,
  isActive: WhiteboardStore.isSharedWhiteboardActive,
  stop: WhiteboardActions.disableSharedWhiteboard,
  Content: LateSharedWhiteboard,
});
