/*
 * Draws the controls that stand below the stage in its own window: annotation, full screen and
 * closing. The document of that window comes from useOwnWindow, and the same one is used to read
 * the full-screen state, to hear it change and to switch it. Closing does not touch the window but
 * dispatches through PopoutActions.
 */
import { useEffect, useState } from 'react';
import { useCommand } from '@/meeting/commands';
import { FullScreenActions, FullScreenAPI } from '@/meeting/state';
import { toggleAnnotation, useOwnCamerasOut } from '@/meeting/whiteboard';
import { useOwnWindow } from '@/ui/contexts';
import { ButtonBarItem, ControlBar, ControlGroup } from '@/ui/control-bar';
import { useMessage } from '@/ui/text';
import { PopoutActions } from './PopoutActions';

/** Whether this window has the whole screen. */
function useFullScreen(document: Document): boolean {
  // Read once at the start, because the event below tells only of later changes.
  const [isFull, setFull] = useState(() => FullScreenAPI.isFullScreen(document));
  useEffect(() => {
    // Asks again instead of flipping the flag, so that leaving with the Escape key is followed as
    // well.
    const follow = () => setFull(FullScreenAPI.isFullScreen(document));
    document.addEventListener('fullscreenchange', follow);
    return () => document.removeEventListener('fullscreenchange', follow);
  }, [document]);
  return isFull;
}

/** What can be done in the stage's own window. */
export function PopoutControlBar() {
  const say = useMessage();
  const { document } = useOwnWindow();
  const isFull = useFullScreen(document);
  const annotation = useCommand(toggleAnnotation, undefined);
  const showsOwnCameras = useOwnCamerasOut();
  // Only picked here and called on the press, with this window's document, so that the main window
  // keeps its size.
  const turn = isFull ? FullScreenActions.exitFullScreen : FullScreenActions.setFullScreen;
  return (
    <ControlBar label={say('aria-label.meeting_controls')}>
      <ControlGroup />
      <ControlGroup>
        {annotation && !showsOwnCameras && (
          <ButtonBarItem
            id="annotation-popout"
            icon={annotation.icon}
            label={annotation.label}
            state={annotation.state}
            disabled={!annotation.isPossible}
            onClick={() => toggleAnnotation.press()}
          />
        )}
        <ButtonBarItem
          id="fullscreen-popout"
          icon="frame-inset"
          label="popout.full_screen"
          state={isFull ? 'live' : undefined}
          onClick={() => turn(document)}
        />
        <ButtonBarItem
          id="close-popout"
          icon="close-outline"
          label="popout.close"
          onClick={() => PopoutActions.setPoppedOut(false)}
        />
      </ControlGroup>
      <ControlGroup />
    </ControlBar>
  );
}
