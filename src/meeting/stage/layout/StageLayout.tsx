/*
 * Lays out the room from the stores and the props. The wishes of the viewer and the state of the
 * room go into useArrangement, which answers with a view, the ids for the tiles and the id of the
 * large participant. From that answer follow the videos to receive, the content of the stage and
 * the strip of tiles. Presented content comes before a person on the stage. The same stage content
 * is also handed to the window that can be popped out, so that both show one thing.
 */
import { useRef } from 'react';
import { InCallViewType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { MediaStreamStore, VideoInputStore } from '@/media';
import { CaptionContainer } from '@/meeting/captions';
import { ParticipantSection, ParticipantStore, PopoutStore, Presentations } from '@/meeting/state';
import { useAnnotationMedium, useOwnShareDrawn } from '@/meeting/whiteboard';
import { classes } from '@/ui/classes';
import { late } from '@/ui/loading/late';
import { AloneInRoom } from '../alone/AloneInRoom';
import { useInvites } from '../alone/useInvites';
import { SpotlightToast } from '../large/SpotlightToast';
import { StageParticipant } from '../large/StageParticipant';
import { TileStrip } from '../strip/TileStrip';
import { LastingVideos } from '../videos/LastingVideos';
import { countUnseen } from './arrange';
import { hasStageView } from './hasStageView';
import { useArrangement } from './useArrangement';
import { useIsNarrow } from './useIsNarrow';
import { useReceivedVideos } from './useReceivedVideos';
import './stage-layout.css';

/**
 * Loaded on demand, and replaced by nothing if loading fails, so the room itself goes on without
 * it.
 */
const PopoutWindow = late(async () => (await import('@/meeting/popout')).PopoutWindow, { failed: null });

type Props = {
  isModerator: boolean;
  isConversationMode: boolean;
  isTilesVisible: boolean;
  isGalleryMode: boolean;
  useLeftSideBar: boolean;
  /** Whether one person may fill the stage. Only the recorder's page says it; elsewhere the number of people decides. */
  isStageViewAllowed?: boolean;
  isSelfViewHidden?: boolean;
  isP2PViewEnabled?: boolean;
  isRecorderMode?: boolean;
  currentParticipantId?: number;
  spotlightedParticipantId?: number | null;
  navbarColor?: string;
};

/**
 * The gallery wins over the side bar setting, which only chooses between left and bottom.
 */
function viewTypeOf({ isGalleryMode, useLeftSideBar }: Props): InCallViewType {
  if (isGalleryMode) return InCallViewType.GALLERY;
  return useLeftSideBar ? InCallViewType.TILES_LEFT : InCallViewType.TILES_BOTTOM;
}

/** The room's pictures: what is presented or who is looked at, and everybody else around. */
export function StageLayout(props: Props) {
  const { isModerator, isConversationMode, isTilesVisible, isRecorderMode = false, navbarColor } = props;
  const { currentParticipantId, spotlightedParticipantId } = props;
  const stage = useRef<HTMLDivElement>(null);
  const isNarrow = useIsNarrow(stage);
  const kind = useStore(Presentations, () => Presentations.getActive());
  const Content = Presentations.getContent(kind);
  // one person's document can follow another's
  const presenterId = useStore(Presentations, () => kind && Presentations.getPresenterId(kind));
  const hasPresenter = useStore(ParticipantSection, () => ParticipantSection.getPresenter() !== undefined);
  // The result is dropped on purpose: hasStageView reads the flags as well as the participants,
  // and this call makes a change of flags render the room again. The next line takes the value.
  useStore(Features, hasStageView);
  const isCrowd = useStore(ParticipantSection, hasStageView);
  const isVideoShown = useStore(MediaStreamStore, MediaStreamStore.isIncomingVideoAllowed);
  const mirrorVideo = useStore(VideoInputStore, VideoInputStore.getMirrorPreviewPreference);
  // Only a missing isStageViewAllowed falls back to the number of people; an explicit false stays
  // false. Gallery mode or a missing presenter rules the stage view out in either case.
  const isStageView = !props.isGalleryMode && hasPresenter && (props.isStageViewAllowed ?? isCrowd);

  const showsScreen = useStore(ParticipantSection, () =>
    Boolean(ParticipantSection.getLargeParticipant()?.video?.desktop),
  );
  // Presented content has no medium here, even if somebody shares a screen at the same time.
  useAnnotationMedium(Content ? undefined : showsScreen ? 'screenshare' : 'camera');

  // The hook for invites stands before the && so that it runs on each render; the recorder merely
  // ignores its answer.
  const arrangement = useArrangement({
    viewType: viewTypeOf(props),
    isNarrow,
    isStageView,
    isPresenting: Content !== undefined,
    hidesSelf: props.isSelfViewHidden ?? false,
    isP2PView: props.isP2PViewEnabled ?? false,
    isRecorder: isRecorderMode,
    isOwnShareDrawn: useOwnShareDrawn(),
    invites: useInvites() && !isRecorderMode,
  });
  const { view, participantIds } = arrangement;
  const isPoppedOut = useStore(PopoutStore, PopoutStore.isPoppedOut);
  // the room shows everybody while the stage is in a window of its own, which goes on showing one
  const largeId = useStore(
    ParticipantSection,
    () =>
      arrangement.largeId ??
      (isPoppedOut && !Content ? ParticipantSection.getLargeParticipant()?.id : undefined),
  );
  // Looked up by the widened id, so in the gallery there is still a large participant while the
  // stage is popped out, though the room itself shows no stage.
  const large = useStore(ParticipantStore, () => ParticipantStore.get(largeId));
  const isSharing = Boolean(large?.video?.desktop);
  // Gallery and pair consist of tiles alone, and a corner holds a single tile over the stage. In
  // these three the tiles stay, whatever isTilesVisible says; only left, bottom and stacked let
  // them be hidden.
  const hasStage = view !== 'gallery' && view !== 'pair';
  // where the tiles can step aside
  const isAround = hasStage && view !== 'corner';
  // Gets the widened largeId in place of the arrangement's own, so that the popped-out person
  // counts among the videos as well.
  useReceivedVideos(
    { ...arrangement, largeId },
    { isSharing, isVideoShown, hasTiles: isTilesVisible || !isAround },
  );
  const handRaisedCount = useStore(ParticipantSection, ParticipantSection.getHandRaisedCount);
  // Counts against the arrangement itself, without the popped-out person: with eight others
  // visible, five of them in tiles and one large, 2 remain. The viewer is never counted.
  const nonVisibleCount = useStore(ParticipantSection, () => countUnseen(arrangement));

  // Undefined if there is neither content nor a large participant. The corner then shows
  // AloneInRoom instead, and the pop-out window isn't rendered.
  const stageContent = Content ? (
    <Content
      navbarColor={navbarColor}
      canContribute={isModerator || isConversationMode}
      canPaginate={isModerator || presenterId === currentParticipantId}
    />
  ) : large ? (
    <StageParticipant
      participant={large}
      spotlightedParticipantId={spotlightedParticipantId}
      isCurrentModerator={isModerator}
      isVideoShown={isVideoShown || large.isCurrent}
      mirrorVideo={mirrorVideo}
    />
  ) : undefined;
  // Tiles count as present only if they are allowed and somebody is in them; a stage that could
  // have tiles around it and has none gets the class for standing alone.
  const hasTiles = isTilesVisible && participantIds.length > 0;
  return (
    <LastingVideos>
      <div
        ref={stage}
        className={classes(
          'stage',
          `stage--${view}`,
          isAround && !hasTiles && 'stage--alone',
          (isSharing || Content) && 'stage--shows',
          isRecorderMode && 'stage--recorded',
        )}
      >
        {hasStage && (
          <div className="stage__large">{stageContent ?? (view === 'corner' && <AloneInRoom />)}</div>
        )}
        <TileStrip
          view={view}
          isColumn={props.useLeftSideBar}
          participantIds={participantIds}
          tilesOnFullPage={arrangement.tilesOnFullPage}
          nonVisibleCount={nonVisibleCount}
          handRaisedCount={handRaisedCount}
          isTilesVisible={isTilesVisible || !isAround}
          isRecorder={isRecorderMode}
          isStageView={isStageView}
          isVideoShown={isVideoShown}
        />
      </div>
      {!isRecorderMode && (
        <>
          <PopoutWindow
            renderCondition={stageContent !== undefined && (hasStage || isPoppedOut)}
            isOwnShare={isSharing && large?.isCurrent === true}
          >
            {stageContent}
          </PopoutWindow>
          <CaptionContainer />
        </>
      )}
      <SpotlightToast
        display={Boolean(spotlightedParticipantId) && spotlightedParticipantId !== currentParticipantId}
      />
    </LastingVideos>
  );
}
