import { InCallViewType } from '@/core/constants';
import { type GalleryRequest, ParticipantSection, ParticipantStore } from '@/meeting/state';
import { isHostAlone } from '../alone/isHostAlone';
import type { StageView } from './StageView';

export interface Arrangement {
  readonly view: StageView;
  readonly participantIds: readonly number[];
  /** The number of tiles that decides their size. */
  readonly tilesOnFullPage: number;
  /** The participant whom the stage shows. */
  readonly largeId: number | undefined;
  /** The page of the people, where they have pages. */
  readonly paging?: GalleryRequest;
}

export interface Wishes {
  readonly viewType: InCallViewType;
  readonly isNarrow: boolean;
  /** Only those who speak stand beside what is presented. */
  readonly isStageView: boolean;
  /** Something else than a person has the stage. */
  readonly isPresenting: boolean;
  readonly hidesSelf: boolean;
  readonly isP2PView: boolean;
  readonly isRecorder: boolean;
  /** Whether people draw on what the viewer shares. */
  readonly isOwnShareDrawn: boolean;
  /** A host who is alone is shown how to invite people. */
  readonly invites: boolean;
}

/** On a phone, and in the width of one. */
const NARROW_PAGE = 6;
/** Until the column has said how many it has room for. */
const COLUMN_PAGE = 5;
/** Rather a little smaller than on two pages. */
const SQUEEZE = 1.25;

/** The viewer has a tile unless they may not be seen, hide it, or are the one on the stage. */
const showsSelf = ({ hidesSelf, isRecorder }: Wishes, largeId: number | undefined): boolean => {
  const own = ParticipantStore.getCurrent();
  if (!own || isRecorder || own.id === largeId) return false;
  if (!ParticipantStore.getVisible().some(({ id }) => id === own.id)) return false;
  return !hidesSelf || ParticipantSection.getVisibleCount() === 1;
};

function gallery(wishes: Wishes): Arrangement {
  const appendSelf = showsSelf(wishes, undefined);
  const paging = { appendSelf, excludeSelf: !appendSelf };
  const { participants, tilesPerPage } = ParticipantSection.getCurrentPageInfo(paging);
  const isPair = wishes.isP2PView && appendSelf && participants.length === 2 && tilesPerPage === 2;
  return {
    view: isPair ? 'pair' : 'gallery',
    participantIds: participants,
    tilesOnFullPage: tilesPerPage,
    largeId: undefined,
    paging,
  };
}

/** How many the tiles' place holds, if everybody doesn't fit with a little good will. */
function pageSize(view: StageView): number {
  if (view === 'stacked') return NARROW_PAGE;
  const room = ParticipantSection.getSidebarMax() || COLUMN_PAGE;
  const people = ParticipantSection.getVisibleCount();
  return people <= room * SQUEEZE ? Math.max(people, room) : room;
}

/** Whoever shares something has it before them already, and looks at the others, until somebody draws on it. */
export function looksAtOthers({
  isPresenting,
  isOwnShareDrawn,
}: Pick<Wishes, 'isPresenting' | 'isOwnShareDrawn'>): boolean {
  if (isPresenting || isOwnShareDrawn) return false;
  const large = ParticipantSection.getLargeParticipant();
  return large?.isCurrent === true && Boolean(large.video?.desktop);
}

/** Decides who is seen where, from what the stores say now. */
export function arrange(wishes: Wishes): Arrangement {
  const own = ParticipantStore.getCurrent();
  if (own && wishes.invites && !wishes.isPresenting && !own.video?.desktop && isHostAlone())
    return { view: 'corner', participantIds: [own.id], tilesOnFullPage: 1, largeId: undefined };
  const large = ParticipantSection.getLargeParticipant();
  const isShowing = !wishes.isPresenting && Boolean(large?.video?.desktop);
  if (wishes.viewType === InCallViewType.GALLERY || looksAtOthers(wishes)) return gallery(wishes);
  const docked = wishes.viewType === InCallViewType.TILES_LEFT ? 'left' : 'bottom';
  // on a phone what is shown comes first, and the people have a row below it
  const narrow = isShowing || wishes.isPresenting ? 'bottom' : 'stacked';
  const view: StageView = wishes.isNarrow ? narrow : docked;
  // who shows something is seen beside it; who is large already isn't seen twice
  const isSeenLarge = !wishes.isPresenting && !isShowing;
  const excludeId = isSeenLarge ? large?.id : undefined;
  const base = { view, largeId: wishes.isPresenting ? undefined : large?.id };

  if (wishes.isStageView) {
    const participantIds = ParticipantSection.getRecentSpeakers();
    return { ...base, participantIds, tilesOnFullPage: participantIds.length };
  }
  const appendSelf = showsSelf(wishes, excludeId);
  if (isSeenLarge && appendSelf && ParticipantSection.getVisibleCount() === 2)
    return {
      ...base,
      view: 'corner',
      participantIds: [ParticipantStore.getCurrent()!.id],
      tilesOnFullPage: 1,
    };
  if (view === 'bottom') {
    const others = ParticipantSection.getLastN().filter((id) => id !== excludeId);
    const own = ParticipantStore.getCurrent();
    const participantIds = appendSelf && own ? [...others, own.id] : others;
    return { ...base, participantIds, tilesOnFullPage: participantIds.length };
  }
  const paging = { pageSize: pageSize(view), appendSelf, excludeSelf: !appendSelf, excludeId };
  const { participants, tilesPerPage } = ParticipantSection.getCurrentPageInfo(paging);
  return { ...base, participantIds: participants, tilesOnFullPage: tilesPerPage, paging };
}

/** How many others the viewer could see, and doesn't. Whoever hides their own tile knows that they are there. */
export function countUnseen({ participantIds, largeId }: Arrangement): number {
  const seen = new Set([...participantIds, largeId]);
  return ParticipantStore.getVisible().filter(({ id, isCurrent }) => !isCurrent && !seen.has(id)).length;
}
