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

interface GalleryPages {
  readonly pages: readonly Ids[];
  readonly pageSize: number;
}

export interface GalleryPage {
  readonly participants: Ids;
  /** The number of tiles that decides their size: a last page keeps that of the others. */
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
  /** The page on the screen, counted from 0: see `showPage`. */
  protected page = 0;
  #place: Place = 'gallery';
  #totalPages = 0;
  /** Where the gallery was before the stage took its place. */
  #galleryPage = 0;
  /** The first pages of the gallery and of the tiles around the stage: neither disturbs the other's places. */
  readonly #firstPages = new Map<Place, Ids>();
  /** The answers given last, so that the same one is handed out until it says something else. */
  readonly #answers = new Map<string, GalleryPage>();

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

  #getAllPages({ pageSize: asked, appendSelf, excludeSelf, excludeId }: GalleryRequest): GalleryPages {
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
    return { pages, pageSize };
  }

  /** The tiles around the stage begin with their first page; the gallery goes on where it was. */
  #pageAmong(place: Place, pages: readonly Ids[]): number {
    const other = place === 'gallery' ? this.#galleryPage : 0;
    return Math.min(place === this.#place ? this.page : other, pages.length - 1);
  }

  /** The same object for as long as it says the same. */
  getCurrentPageInfo = (request: GalleryRequest = {}): GalleryPage => {
    const { pages, pageSize } = this.#getAllPages(request);
    const participants = pages[this.#pageAmong(placeOf(request.pageSize), pages)]!;
    const tilesPerPage = pages.length > 1 ? pageSize : participants.length;
    const key = JSON.stringify(request);
    const last = this.#answers.get(key);
    if (last?.tilesPerPage === tilesPerPage && isSame(last.participants, participants)) return last;
    const next = { participants, tilesPerPage };
    this.#answers.set(key, next);
    return next;
  };

  /** Called by the screen once it has drawn what it asked for: people keep their places from then on. */
  showPage = (request: GalleryRequest = {}): void => {
    const { pages } = this.#getAllPages(request);
    const place = placeOf(request.pageSize);
    const before = [this.page, this.#totalPages];
    const page = this.#pageAmong(place, pages);
    if (this.#place === 'gallery') this.#galleryPage = this.page;
    this.#firstPages.set(place, pages[0]!);
    this.#place = place;
    this.page = page;
    this.#totalPages = pages.length;
    if (before[0] !== page || before[1] !== pages.length) this.emit('GALLERY_PAGE_CHANGED');
  };
  getCurrentPage = () => this.page;
  getTotalPages = () => this.#totalPages;

  protected clearPages(): void {
    this.page = 0;
    this.#galleryPage = 0;
    this.#firstPages.clear();
    this.#totalPages = 0;
    this.#answers.clear();
  }

  /** People beside a presentation come and go with time alone. */
  protected refreshPresentation(): void {
    setTimeout(() => {
      if (this.isLoaded() && this.getPresenter() !== undefined) this.emit('CHANGE');
    });
  }
}
