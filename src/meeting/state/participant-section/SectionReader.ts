import { VideoType } from '@/core/constants';
import type { StoreEvents } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { Platform } from '@/core/platform';
import { ConferenceCall } from '../conference';
import { derived } from '../derived';
import { InCallStore } from '../InCallStore';
import { type ParticipantRecord, ParticipantStore } from '../participants';
import { Presentations } from '../presentations';
import { createPages } from './createPages';
import { followedByStage } from './largeParticipant';
import { SpeakersBeside } from './SpeakersBeside';

export type Ids = readonly number[];

export interface SectionState {
  /** Everybody who may be seen, and the viewer; the first ones stand beside the stage. */
  readonly order: Ids;
  /** Everybody who may be seen, by id. */
  readonly visible: Ids;
  /** How many stand beside the stage. */
  readonly lastN: number;
  readonly maxTiles: number;
  readonly sidebarMax: number;
  readonly activeSpeakerId: number | undefined;
  /** The latest first. */
  readonly recentSpeakers: Ids;
  readonly hasPhoneParticipant: boolean;
  /** Goes up when the records that stand behind the ids have changed. */
  readonly revision: number;
}

export interface SectionEvents extends StoreEvents {
  GALLERY_PAGE_CHANGED: [];
  /** Names the sources of the videos that came, by the ids of their participants. */
  RECEIVE_REMOTE_VIDEO_TRACK: [sourceNames: readonly string[]];
}

export interface GalleryRequest {
  readonly pageSize?: number;
  /** The viewer's own tile closes the first page. */
  readonly appendSelf?: boolean;
  readonly excludeSelf?: boolean;
  readonly excludeId?: number;
}

export interface GalleryPages {
  readonly pages: readonly Ids[];
  readonly pageSize: number;
}

export interface GalleryPage {
  readonly participants: Ids;
  /** As many tiles as decide their size: a last page keeps that of the others. */
  readonly tilesPerPage: number;
}

/** No page is smaller than this, whatever an address asks for. */
export const MinPageSize = 2;
const PHONE_PAGE = 6;
const TABLET_PAGE = 9;

export const isSame = (a: Ids, b: Ids) => a.length === b.length && a.every((id, place) => id === b[place]);

/** People are paged in the gallery, and around the stage. */
type Place = 'gallery' | 'around';
const placeOf = (pageSize: number | undefined): Place => (pageSize === undefined ? 'gallery' : 'around');

/** Every question about who is seen where. */
export abstract class SectionReader extends InCallStore<SectionState, SectionEvents> {
  protected readonly beside = new SpeakersBeside(() => this.refreshPresentation());
  /** Counted from 0. These three follow from the answers given while screens are drawn. */
  protected page = 0;
  /** Of the gallery and of the tiles around the stage: neither disturbs the other's places. */
  readonly #firstPages = new Map<Place, Ids>();
  #place: Place = 'gallery';
  #pageBefore = 0;
  #totalPages = 0;
  readonly #shownPages = new Map<string, GalleryPage>();
  #hasShownVideo = false;

  get = (id: number | undefined) => ParticipantStore.get(id);
  isLoaded = () => ParticipantStore.isLoaded();
  getHandRaisedCount = () => ParticipantStore.getHandRaisedCount();
  getVisibleCount = () => this.state.visible.length;
  getSidebarMax = () => this.state.sidebarMax;
  getGallerySize = () => this.state.maxTiles;
  getPinnedParticipantID = (): number | undefined => {
    // a spotlight is a pin on everybody's page: it ends when whoever had it has gone
    const spotlightedId = ConferenceCall.getSpotlightedParticipantId() ?? undefined;
    if (spotlightedId !== undefined && !this.state.order.includes(spotlightedId)) return undefined;
    return ParticipantStore.getPinned()?.id;
  };
  getScreenShareParticipantID = () => ParticipantStore.getSharers().at(-1)?.id;
  hasPhoneParticipant = () => this.state.hasPhoneParticipant;
  hasShownVideoParticipant = () => this.#hasShownVideo;

  protected get ownId(): number | undefined {
    return ConferenceCall.isLoaded() ? ConferenceCall.getParticipantId() : undefined;
  }

  /** Who stands beside the stage. */
  getLastN = derived(
    () => [this.state.order, this.state.lastN, this.ownId],
    (order, lastN, ownId): Ids =>
      order
        .slice(0, lastN + 1)
        .filter((id) => id !== ownId)
        .slice(0, lastN),
  );

  getLargeParticipant = (useFallback = true): ParticipantRecord | undefined => {
    const spotlighted = this.get(ConferenceCall.getSpotlightedParticipantId() ?? undefined);
    const chosen =
      // nobody stands on the stage who has gone
      (spotlighted?.activeHuman ? spotlighted : undefined) ??
      this.get(this.getPinnedParticipantID()) ??
      this.get(this.getScreenShareParticipantID());
    if (!useFallback) return chosen;
    const inFocus = ConferenceCall.isLoaded() && ConferenceCall.isFocusMode();
    const large =
      chosen ??
      followedByStage(
        [[this.state.activeSpeakerId], this.getLastN(), this.state.visible],
        this.get,
        ({ isModerator }) => !inFocus || isModerator,
      ) ??
      ParticipantStore.getCurrent();
    if (large?.video) this.#hasShownVideo = true;
    // between two meetings nobody is there
    if (!large && ParticipantStore.isLoaded())
      sendError('stores/ParticipantSection#getLargeParticipant', new Error('Participant not found.'));
    return large;
  };

  /** Who shows something to the viewer. */
  getPresenter = (): number | undefined => {
    const { ownId } = this;
    if (ownId === undefined) return undefined;
    const documentPresenter = Presentations.getPresenterId('document');
    if (documentPresenter !== undefined) return documentPresenter === ownId ? undefined : documentPresenter;
    const sharer = this.getScreenShareParticipantID();
    return sharer !== ownId && this.get(sharer)?.video?.[VideoType.DESKTOP]?.track ? sharer : undefined;
  };

  /** Who is seen beside a presentation, the one who spoke first at the front. */
  getRecentSpeakers = (): Ids =>
    this.beside.get(this.getPresenter(), this.state.recentSpeakers, this.state.lastN, this.get);

  /** Who speaks this moment, unless it is the viewer. */
  getRealtimeActiveSpeakerId = (): number | undefined => {
    const [newest] = this.state.recentSpeakers;
    return newest === this.ownId ? undefined : newest;
  };

  #pageSize(asked: number | undefined): number {
    if (asked !== undefined) return Math.max(asked, MinPageSize);
    if (Platform.isTablet()) return TABLET_PAGE;
    return Platform.isMobile() ? PHONE_PAGE : this.state.maxTiles;
  }

  /** Asked while screens are drawn: what follows from the answer is announced afterwards. */
  getAllPages = ({
    pageSize: asked,
    appendSelf,
    excludeSelf,
    excludeId,
  }: GalleryRequest = {}): GalleryPages => {
    const pageSize = this.#pageSize(asked);
    const { ownId } = this;
    const pages = createPages({
      allIds:
        excludeId === undefined ? this.state.visible : this.state.visible.filter((id) => id !== excludeId),
      cachedFirstPage: this.#firstPages.get(placeOf(asked)) ?? [],
      recentSpeakerIds: this.state.recentSpeakers,
      selfId: appendSelf && excludeId !== ownId ? ownId : undefined,
      excludeSelfId: excludeSelf ? ownId : undefined,
      tilesPerPage: pageSize,
    });
    this.#turnTo(placeOf(asked), pages.length);
    return { pages, pageSize };
  };

  /** The tiles around the stage begin with their first page; the gallery goes on where it was. */
  #turnTo(place: Place, totalPages: number): void {
    const before = [this.page, this.#totalPages];
    if (place !== this.#place) {
      this.#place = place;
      [this.page, this.#pageBefore] = [place === 'gallery' ? this.#pageBefore : 0, this.page];
    }
    this.page = Math.min(this.page, totalPages - 1);
    this.#totalPages = totalPages;
    if (before[0] !== this.page || before[1] !== totalPages)
      setTimeout(() => this.emit('GALLERY_PAGE_CHANGED'));
  }

  /** The same object for as long as it says the same. */
  getCurrentPageInfo = (request: GalleryRequest = {}): GalleryPage => {
    const { pages, pageSize } = this.getAllPages(request);
    this.#firstPages.set(placeOf(request.pageSize), pages[0]!);
    const participants = pages[this.page]!;
    const tilesPerPage = pages.length > 1 ? pageSize : participants.length;
    const key = JSON.stringify(request);
    const shown = this.#shownPages.get(key);
    if (shown?.tilesPerPage === tilesPerPage && isSame(shown.participants, participants)) return shown;
    const next = { participants, tilesPerPage };
    this.#shownPages.set(key, next);
    return next;
  };
  getCurrentPage = () => this.page;
  getTotalPages = () => this.#totalPages;

  protected clearPages(): void {
    this.page = 0;
    this.#pageBefore = 0;
    this.#firstPages.clear();
    this.#totalPages = 0;
    this.#shownPages.clear();
    this.#hasShownVideo = false;
  }

  /** People beside a presentation come and go with time alone. */
  protected refreshPresentation(): void {
    setTimeout(() => {
      if (this.isLoaded() && this.getPresenter() !== undefined) this.emit('CHANGE');
    });
  }
}
