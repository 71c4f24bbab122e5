/*
 * Renders the participants' tiles and, around them, the controls that suit the current view. Ids
 * come in as props, are looked up in the stores for records and reactions, and end as one tile per
 * person. Two layout hooks then work on the list element itself, one for sizes and one for
 * movement. Tiles are keyed by participant id inside the same element in each view, so React keeps
 * them when the view changes.
 */
import { useRef } from 'react';
import { UnreadMessages } from '@/chat';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { VideoInputStore } from '@/media';
import { ParticipantStore } from '@/meeting/state';
import { classes } from '@/ui/classes';
import { Text, useMessage } from '@/ui/text';
import type { StageView } from '../layout/StageView';
import { ParticipantTile } from '../tile/ParticipantTile';
import { GalleryPager } from '../view-mode/GalleryPager';
import { HiddenParticipantsCounter } from './HiddenParticipantsCounter';
import { ParticipantsToggle } from './ParticipantsToggle';
import { SidebarResizer } from './SidebarResizer';
import { useSmoothMoves } from './useSmoothMoves';
import { useTileSizes } from './useTileSizes';
import './tile-strip.css';

type Props = {
  view: StageView;
  /** The viewer has chosen the column beside the stage, whether or not the window has room for it. */
  isColumn: boolean;
  participantIds: readonly number[];
  /** The number of tiles that decides their size. */
  tilesOnFullPage?: number;
  nonVisibleCount: number;
  handRaisedCount: number;
  isTilesVisible: boolean;
  /**
   * A recorder gets the tiles without pager, counter, resizer or toggle.
   */
  isRecorder: boolean;
  /** Only those who speak are shown beside what is presented. */
  isStageView: boolean;
  /**
   * The viewer's own tile may have its picture even when this is false, as long as the video
   * feature is on.
   */
  isVideoShown: boolean;
};

/**
 * Everybody who has a tile, in every arrangement: the list stays the same one, so that nobody's picture stops when
 * the layout changes.
 */
export function TileStrip({
  view,
  isColumn,
  participantIds,
  tilesOnFullPage = 0,
  nonVisibleCount,
  handRaisedCount,
  isTilesVisible,
  isRecorder,
  isStageView,
  isVideoShown,
}: Props) {
  const say = useMessage();
  const list = useRef<HTMLDivElement>(null);
  // Ids without a record and observers drop out, so a position in this list may differ from the
  // one in participantIds.
  const people = useStore(ParticipantStore, () =>
    participantIds.flatMap((id) => {
      const one = ParticipantStore.get(id);
      return one && !one.isObserver ? [one] : [];
    }),
  );
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  // Runs parallel to participantIds, not to people. With ids 5, 7, 9 and 7 an observer, 9 is
  // second among the people, but its reaction is at index 2, which is why the tile looks up its
  // id.
  const reactions = useStore(
    UnreadMessages,
    () => participantIds.map((id) => UnreadMessages.getReaction(id)),
    { event: 'PARTICIPANT_REACTION_EVENT' },
  );
  const hasVideo = useStore(Features, () => Features.enabled('FEATURE_FLAG_VIDEO'));
  const mirrorOwnVideo = useStore(VideoInputStore, VideoInputStore.getMirrorPreviewPreference);
  // A last page with 2 people where a full one has 9 is sized for 9, so tiles don't grow from page
  // to page.
  useTileSizes(list, view, Math.max(tilesOnFullPage, people.length));
  // Has to follow useTileSizes: layout effects run in the order of their hooks, and places must be
  // measured with the new sizes.
  useSmoothMoves(list, `${view} ${participantIds}`);

  // Doesn't ask for isTilesVisible: the toggle must outlast the tiles it hides, or nothing here
  // would bring them back.
  const canStepAside = people.length > 0 && (view === 'left' || view === 'bottom' || view === 'stacked');
  return (
    <section
      id="participants"
      className={classes('tiles', `tiles--${view}`, !isTilesVisible && 'tiles--hidden')}
      aria-label={say('aria-label.participants')}
    >
      <div ref={list} className={classes('tiles__list', isStageView && 'tiles__list--speakers')}>
        {isTilesVisible &&
          people.map((one) => (
            <ParticipantTile
              key={one.id}
              participant={one}
              reaction={reactions[participantIds.indexOf(one.id)]}
              isCurrentModerator={isModerator}
              isVideoShown={hasVideo && (isVideoShown || one.isCurrent)}
              mirrorOwnVideo={mirrorOwnVideo}
            />
          ))}
      </div>
      {!isRecorder && isTilesVisible && view !== 'left' && (
        <div className={classes(view === 'stacked' && 'tiles__foot')}>
          {view === 'stacked' && !isStageView && <GalleryPager />}
          <HiddenParticipantsCounter handRaisedCount={handRaisedCount} nonVisibleCount={nonVisibleCount} />
        </div>
      )}
      {!isRecorder && view === 'left' && isTilesVisible && (
        <>
          {isStageView ? (
            <p className="tiles__on-stage">
              <Text id="call_toolbar.speakers_only" />
            </p>
          ) : (
            <GalleryPager />
          )}
          <SidebarResizer />
        </>
      )}
      {!isRecorder && canStepAside && <ParticipantsToggle isColumn={isColumn} isAtLeft={view === 'left'} />}
    </section>
  );
}
