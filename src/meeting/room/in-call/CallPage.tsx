/*
 * Renders the running meeting and starts the hooks that live as long as it does. Values from the
 * stores pass through useLayout and CallPage into the props of StageLayout, which sits in a single
 * stage element. That element goes into one of two frames: a bare one for the recorder, or the
 * viewer's room with its header, file drop, toolbar, sidebar, modals and notifications. The choice
 * falls after the hooks, so they run in both frames.
 */
import { useEffect, useRef } from 'react';
import { ConferenceChatSubscription } from '@/chat';
import { ElementId } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { MediaActions, Phone, PhoneSessionStatus, VideoStore } from '@/media';
import { useRoomChange } from '@/meeting/breakout';
import { CallCardContainer } from '@/meeting/cards';
import { CallNotifications } from '@/meeting/chat-notices';
import { DesktopPickerStore } from '@/meeting/desktop-picker';
import { useEncryptionNotices } from '@/meeting/encryption';
import { CallHeader, CallVolume, CompactCallLogo, ObserverBar } from '@/meeting/header';
import { CallMainArea, JoiningCallOverlay } from '@/meeting/main-area';
import { InCallModalsContainer } from '@/meeting/modals';
import { RoomNotices } from '@/meeting/notices';
import { CallSidebar, useDroppedFiles } from '@/meeting/sidebar';
import { StageLayout } from '@/meeting/stage';
import {
  ConferenceCall,
  FullScreenActions,
  FullScreenStore,
  InCallViewStore,
  isVideoRecorder,
  ParticipantStore,
  PopoutStore,
  SidebarActions,
  SidebarStore,
} from '@/meeting/state';
import { CallControlBar } from '@/meeting/toolbar';
import { WhiteboardStore } from '@/meeting/whiteboard';
import { ThemeStore } from '@/session/theme';
import { classes } from '@/ui/classes';
import { FileDrop } from '@/ui/drop/FileDrop';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { PANEL_COVERS } from '@/ui/layout/breakpoints';
import { ready } from '@/ui/layout/startOfScreen';
import { late } from '@/ui/loading/late';
import '@/ui/frames/room.css';
import { recordedLayout } from './recordedLayout';
import { useChimes } from './useChimes';
import { useHotKeys } from './useHotKeys';
import { useOwnMicrophone } from './useOwnMicrophone';
import { useReturnNotice } from './useReturnNotice';
import { useSpotlight } from './useSpotlight';
import { useStandingRules } from './useStandingRules';
import { useStrayFiles } from './useStrayFiles';
import { useTelephoneBridge } from './useTelephoneBridge';
import './call-page.css';

// browsers bring a picker of their own
const DesktopPickerModal = late(
  async () => (await import('@/meeting/desktop-picker/DesktopPickerModal')).DesktopPickerModal,
  { failed: null },
);

/**
 * The keyboard begins among the people, as after the join page, also for those who come from another room: a page that
 * has just been loaded begins above everything.
 */
function useFirstFocus() {
  // Empty until the stage is mounted, so it is read in the effect and not while rendering.
  const stage = useRef<HTMLElement>(null);
  useEffect(() => {
    // The body counts as the active element when nothing else has the focus. A field that the
    // viewer has already reached keeps it, and a page in the background takes none.
    const isNowhere = document.hasFocus() && document.activeElement === document.body;
    // Without preventScroll the browser could move the page to bring the stage into view.
    if (isNowhere && stage.current) ready(stage.current).focus({ preventScroll: true });
  }, []);
  return stage;
}

/**
 * What the viewer opens within this half second wins, because the sidebar is looked at when the
 * time is up and not when it starts.
 */
const LIST_OPENS_MS = 500;

/** Whoever came to show their screen does so, once, as soon as the media are connected. */
function useScreenShareOnJoin(isWanted: boolean): void {
  // Holds the wish of the first render; a later change of isWanted has no effect.
  const isOwed = useRef(isWanted);
  const isReady = useStore(VideoStore, VideoStore.isVideoReady);
  useEffect(() => {
    if (!isReady || !isOwed.current) return;
    // Cleared before the sharing starts: if isReady drops and comes back, the effect runs again
    // and finds nothing owed.
    isOwed.current = false;
    MediaActions.startScreenSharing();
  }, [isReady]);
}

/** At an event its moderators begin with everybody in view. */
function useListAtEvents(): void {
  const isEvent = useStore(Features, () => Features.enabled('FEATURE_FLAG_EVENT_CONFERENCES'));
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  useEffect(() => {
    if (!isEvent || !isModerator) return undefined;
    const timer = setTimeout(() => {
      // Whoever has opened something meanwhile wants to see that. On a phone the list would hide everybody.
      if (!SidebarStore.isOpen() && !matchMedia(PANEL_COVERS).matches) SidebarActions.showParticipantsList();
    }, LIST_OPENS_MS);
    // Leaving the room or losing the moderator's role in time cancels the opening. Gaining the
    // role later starts a new wait.
    return () => clearTimeout(timer);
  }, [isEvent, isModerator]);
}

/** How the viewer, or the recording, has the room arranged just now. */
function useLayout() {
  // Decides whose settings count below. The bare frame in CallPage goes by
  // FEATURE_FLAG_RECORDER_MODE instead.
  const isRecording = useStore(Features, isVideoRecorder);
  const hasStrip = useStore(Features, () => Features.enabled('FEATURE_FLAG_STRIP_MODE'));
  const [isGallery, isLeft, canHaveGallery, isSelfViewHidden, isP2PView] = useStore(InCallViewStore, () => [
    InCallViewStore.isGalleryMode(),
    InCallViewStore.isTilesOnLeft(),
    InCallViewStore.isGalleryViewToggleable(),
    InCallViewStore.isSelfViewHidden(),
    InCallViewStore.isP2PViewEnabled(),
  ]);
  // The meeting's recording settings, which have no influence on what a viewer sees.
  const [gallery, tiles, stage] = useStore(ConferenceCall, () => [
    ConferenceCall.isRecordInGalleryModeEnabled(),
    ConferenceCall.isRecordSpeakerModeTilesEnabled(),
    ConferenceCall.isRecordStageViewEnabled(),
  ]);
  // For viewers only one of these two matters at a time: the open column while tiles are on the
  // left, the expanded stage otherwise.
  const isColumnOpen = useStore(SidebarStore, SidebarStore.isLeftSidebarOpen);
  const isExpanded = useStore(FullScreenStore, FullScreenStore.isExpanded);
  // Stronger than everything else about the gallery: it applies even where canHaveGallery is
  // false.
  const isGalleryForced = useStore(
    PopoutStore,
    () => PopoutStore.isPoppedOut() && PopoutStore.shouldMainApplyGallery(),
  );

  // Strip mode counts as a wish for the gallery, but only for viewers.
  const wantsGallery = isRecording ? gallery : isGallery || hasStrip;
  // A viewer who wants the gallery while canHaveGallery is false gets isGalleryMode false, unless
  // it is forced. For a recording, a gallery that can't be had is taken to mean that something is
  // shown: with gallery and tiles off and stage on, recordedLayout then gives true for both the
  // left bar and the tiles.
  return {
    isGalleryMode: isGalleryForced || (wantsGallery && canHaveGallery),
    isSelfViewHidden,
    isP2PViewEnabled: isP2PView && !isRecording,
    ...(isRecording
      ? { ...recordedLayout({ gallery, tiles, stage }, !canHaveGallery), isStageViewAllowed: stage }
      : { useLeftSideBar: isLeft, isTilesVisible: isLeft ? isColumnOpen : !isExpanded }),
  };
}

/** The meeting, while the viewer is in it. */
export function CallPage({ joinScreenShare }: { joinScreenShare: boolean }) {
  // Hooks belong above the early return for the recorder: React knows them by their order, and one
  // placed below it would be skipped in some renders.
  useOwnMicrophone();
  useHotKeys();
  useChimes();
  useTelephoneBridge();
  useRoomChange();
  useReturnNotice();
  useEncryptionNotices();
  useScreenShareOnJoin(joinScreenShare);
  useListAtEvents();
  useStandingRules();
  useStrayFiles();
  const spotlightedParticipantId = useSpotlight();
  // Subscribed once for the life of the page; the cleanup is handed over uncalled, for React to
  // run at the end.
  useEffect(() => {
    FullScreenActions.subscribe();
    return FullScreenActions.unsubscribe;
  }, []);
  const layout = useLayout();
  // hidesHeader takes away more than the header: in the viewer's room the toolbar goes too and the
  // room becomes bare, and in a recording the logo goes.
  const [isRecorder, hidesHeader] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_RECORDER_MODE'),
    Features.enabled('FEATURE_FLAG_HIDE_HEADER_SECTION'),
  ]);
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  const [isConversationMode, ownId] = useStore(ConferenceCall, () => [
    ConferenceCall.isConversationMode(),
    ConferenceCall.getParticipantId(),
  ]);
  // Each frame hands it to one component: the chat subscription when filming, the notifications
  // otherwise.
  const participantToken = useStore(ConferenceCall, ConferenceCall.getParticipantToken);
  // Changes only a class of the room; this page goes on rendering its header and toolbar while the
  // controls are hidden.
  const isCalm = useStore(ConferenceCall, () => !ConferenceCall.isControlsVisible());
  const isJoining = useStore(Phone, () => Phone.getSessionStatus() === PhoneSessionStatus.JOINING_CALL);
  const navbarColor = useStore(ThemeStore, ThemeStore.getCallPageNavbarColor);
  const drop = useDroppedFiles();
  const isChoosingSource = useStore(DesktopPickerStore, DesktopPickerStore.isVisible);
  // Has to reach the main element below, which both frames contain; without it the first focus has
  // nowhere to go.
  const stageRef = useFirstFocus();

  // Built once for both frames. They put it under different parents, so a change of frame would
  // mount the stage anew.
  const stage = (
    <main ref={stageRef} className="room__stage">
      <StageLayout
        {...layout}
        isModerator={isModerator}
        isConversationMode={isConversationMode}
        isRecorderMode={isRecorder}
        currentParticipantId={ownId}
        spotlightedParticipantId={spotlightedParticipantId}
        navbarColor={navbarColor}
      />
      {isJoining && <JoiningCallOverlay />}
    </main>
  );
  // The recorder gets neither sidebar, modals, notices nor toolbar, so nothing of those can end up
  // in the picture.
  if (isRecorder)
    return (
      <div id={ElementId.RECORDER} className="room room--bare room--filmed call-page">
        {stage}
        {!hidesHeader && (
          <UiMapElement id={UI_MAP_IDS.HEADER_SECTION__LOGO}>
            <CompactCallLogo isFilmed />
          </UiMapElement>
        )}
        {/* signs that people give travel with it */}
        <ConferenceChatSubscription participantToken={participantToken} />
      </div>
    );
  // Cards, observer bar and volume lie inside the drop area together with the stage, so files may
  // fall on them as well.
  return (
    <div className={classes('room', 'call-page', isCalm && 'room--calm', hidesHeader && 'room--bare')}>
      <CallMainArea isDrawing={WhiteboardStore.isDrawing}>
        {!hidesHeader && <CallHeader isGalleryMode={layout.isGalleryMode} />}
        <RoomNotices />
        <FileDrop className="call-page__drop" {...drop}>
          {stage}
          <CallCardContainer />
          <ObserverBar />
          <CallVolume />
        </FileDrop>
        {!hidesHeader && <CallControlBar />}
      </CallMainArea>
      <UiMapElement id={UI_MAP_IDS.SIDEBAR}>
        <CallSidebar />
      </UiMapElement>
      <InCallModalsContainer />
      {isChoosingSource && <DesktopPickerModal />}
      <CallNotifications inCall participantToken={participantToken} />
    </div>
  );
}
