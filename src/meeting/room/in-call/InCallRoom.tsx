import { useEffect } from 'react';
import { InCallViewType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import {
  ConferenceCall,
  InCallViewActions,
  isVideoRecorder,
  ParticipantActions,
  ParticipantStore,
  QuenzoWebsocketStore,
} from '@/meeting/state';
import { LoadingOrAway } from '@/ui/error/LoadingOrAway';
import { setViewportFit } from '@/ui/layout/setViewportFit';
import { useAllTexts } from '@/ui/text';
import { CallPage } from './CallPage';
import { connectInside } from './connectInside';
import { shiftIosVideos } from './shiftIosVideos';
import { subscribeSpeakerEvents, unsubscribeSpeakerEvents } from './speakerEvents';

connectInside();

/** The page reaches under a phone's rounded corners for as long as the room is open. */
function useWholeScreen(): void {
  useEffect(() => {
    setViewportFit('cover');
    const restore = shiftIosVideos();
    return () => {
      setViewportFit('auto');
      restore();
    };
  }, []);
}

/** What only those hear who are in the room. */
function useRoomEvents(isRecorder: boolean): void {
  useEffect(() => {
    subscribeSpeakerEvents();
    ParticipantActions.subscribeToViewingParticipantsChannel(isRecorder);
    return () => {
      unsubscribeSpeakerEvents();
      if (!isRecorder) ParticipantActions.unsubscribeFromViewingParticipantsChannel();
    };
  }, [isRecorder]);
}

/** In focus mode participants look at moderators, who themselves go on as they like. */
function useFocusMode(): void {
  const isFocusMode = useStore(ConferenceCall, ConferenceCall.isFocusMode);
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  const isAlone = useStore(ParticipantStore, () => ParticipantStore.getVisibleCount() === 0);
  useEffect(() => {
    if (!isFocusMode) return;
    if (isModerator) InCallViewActions.reset();
    else {
      const { TILES_BOTTOM, TILES_LEFT } = InCallViewType;
      const view = Platform.isMobileOrTablet() || isAlone ? TILES_BOTTOM : TILES_LEFT;
      InCallViewActions.changeInCallView(view, false);
    }
  }, [isFocusMode, isModerator, isAlone]);
}

/** The room, once the viewer is let in: it waits for the connection that carries its events, and for all that it says. */
export function InCallRoom({ joinScreenShare = false }: { joinScreenShare?: boolean }) {
  useAllTexts();
  const isReady = useStore(QuenzoWebsocketStore, QuenzoWebsocketStore.isReady);
  const isRecorder = useStore(Features, isVideoRecorder);
  useWholeScreen();
  useRoomEvents(isRecorder);
  useFocusMode();
  return isReady ? <CallPage joinScreenShare={joinScreenShare} /> : <LoadingOrAway />;
}
