/*
 * Decides where the stage is drawn and renders one of three things: nothing, the button that moves
 * it out, or a second window with the stage, its controls and its modals. Whether it is out is
 * kept in PopoutStore; button, window and both effects change that through setPoppedOut, and the
 * store's answer brings the next render.
 */
import { type ReactNode, useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { CallMainArea } from '@/meeting/main-area';
import { InCallModalsContainer } from '@/meeting/modals';
import { ConferenceCall, PopoutStore } from '@/meeting/state';
import { WhiteboardStore } from '@/meeting/whiteboard';
import { classes } from '@/ui/classes';
import { SecondWindow } from '@/ui/popout/SecondWindow';
import { useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { PopoutActions } from './PopoutActions';
import { PopoutButton } from './PopoutButton';
import { PopoutControlBar } from './PopoutControlBar';
import './popout.css';

const { setPoppedOut } = PopoutActions;

type Props = {
  /** There is something on the stage. */
  renderCondition: boolean;
  /** The viewer shares their own screen, and sees it there. */
  isOwnShare: boolean;
  /** The stage, as it is drawn in its own window. */
  children: ReactNode;
};

/** The way to move the stage into a window of its own, on another screen say; and that window. */
export function PopoutWindow({ renderCondition, isOwnShare, children }: Props) {
  const say = useMessage();
  const isPoppedOut = useStore(PopoutStore, PopoutStore.isPoppedOut);
  const [hasPopout, hasFullScreen, isRecorder] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_POPOUT'),
    Features.enabled('FEATURE_FLAG_FULLSCREEN_POPOUT'),
    Features.enabled('FEATURE_FLAG_RECORDER_MODE'),
  ]);
  const subject = useStore(ConferenceCall, () => String(ConferenceCall.get('subject') ?? ''));
  const isCalm = useStore(ConferenceCall, () => !ConferenceCall.isControlsVisible());
  // Either of the two flags is enough, but a recorder, a phone shell, a mobile or a tablet rules
  // it out whatever they say.
  const isPossible =
    renderCondition &&
    (hasPopout || hasFullScreen) &&
    !isRecorder &&
    !Platform.isPhoneShell() &&
    !Platform.isMobileOrTablet();
  const opensByItself = isPossible && hasFullScreen && Platform.isDesktopShell() && !isOwnShare;
  // Runs when the condition turns true, not on each render. A viewer who closes the window is
  // therefore left in peace until the condition has been false and comes true again.
  useEffect(() => {
    if (opensByItself) setPoppedOut(true, false);
  }, [opensByItself]);

  const isOver = isPoppedOut && !isPossible;
  // Returning null below already takes the window away. Without this the store would still say
  // that the stage is out, and the window would return with the next thing shown.
  useEffect(() => {
    if (isOver) setPoppedOut(false);
  }, [isOver]);

  // Stands after all hooks, since React needs them to run in the same order on each render.
  if (!isPossible) return null;
  if (!isPoppedOut)
    return isOwnShare ? null : <PopoutButton onClick={() => setPoppedOut(true, !hasFullScreen)} />;
  return (
    <SecondWindow
      title={say('popout.title', { subject })}
      fullScreen={hasFullScreen && !(Platform.isDesktopShell() && Platform.os() === 'mac')}
      onClose={() => setPoppedOut(false)}
      onBlocked={() => {
        // The store has to be taken back, or it would claim a window that never opened and the
        // button would not return.
        setPoppedOut(false);
        Toasts.warn(say('popout.blocked'));
      }}
    >
      <div className={classes('room', 'call-page', 'popout-window', isCalm && 'room--calm')}>
        <CallMainArea isDrawing={WhiteboardStore.isDrawing}>
          <main className="room__stage">
            <div className="stage stage--corner">
              <div className="stage__large">{children}</div>
            </div>
          </main>
          <PopoutControlBar />
        </CallMainArea>
        <InCallModalsContainer isInPopout />
      </div>
    </SecondWindow>
  );
}
