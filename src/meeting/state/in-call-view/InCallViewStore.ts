import type { Draft } from 'immer';
import { InCallViewType, LocalKeys, SESSION_FLAG_VALUES, VideoType } from '@/core/constants';
import { type AnyAction, Dispatcher, Store } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { ConferenceCall } from '../conference';
import { isVideoRecorder } from '../isVideoRecorder';
import { ParticipantSection } from '../participant-section';
import type { RemoteVideoChange } from '../participants';
import { ParticipantStore } from '../participants';
import { Presentations } from '../presentations';
import './inCallViewPayloads';

const { GALLERY, TILES_LEFT, TILES_BOTTOM } = InCallViewType;
const { TRUE } = SESSION_FLAG_VALUES;
/** How each arrangement is remembered. */
const CODES = { [GALLERY]: '1', [TILES_BOTTOM]: '2', [TILES_LEFT]: '3' } as const;
const viewOf = (code: string) =>
  (Object.keys(CODES) as InCallViewType[]).find((view) => CODES[view] === code) ?? TILES_BOTTOM;

interface InCallViewState {
  readonly view: InCallViewType;
  readonly hidesSelf: boolean;
  readonly isP2PView: boolean;
}

type State = Draft<InCallViewState>;

const sharesScreen = (payloads: readonly RemoteVideoChange[]) =>
  payloads.some(({ track }) => track.videoType === VideoType.DESKTOP);

/**
 * How people are arranged: all alike in a gallery, or around a large one. What is presented, pinned or shared
 * takes the viewer out of the gallery, and its end back into what they last chose themselves.
 */
export class InCallViews extends Store<InCallViewState> {
  /** A phone has room for one kind of stage. */
  #phoneStage: InCallViewType = TILES_BOTTOM;
  #wasPresenting = false;
  #couldHaveGallery = false;
  readonly #platform: typeof Platform;

  constructor(dispatcher = Dispatcher, platform = Platform) {
    super({ view: GALLERY, hidesSelf: false, isP2PView: true }, dispatcher);
    this.#platform = platform;
    this.#followOrientation();
    this.change((state) => this.#restore(state));
  }

  protected override handlers = this.handle({
    RECEIVE_INCALL_VIEW_CHANGE: (state, { viewType, persist }) => this.#show(state, viewType, persist),
    RESET_INCALL_VIEW: (state) => {
      this.#restore(state);
      this.#leaveGallery(state);
    },
    RESET_CONFERENCE_CALL_STORES: (state) => this.#restore(state),
    ACCOUNT_SIGN_OUT: (state) => this.#restore(state),
    TOGGLE_SELF_VIEW: (state) => {
      state.hidesSelf = !state.hidesSelf;
      if (state.hidesSelf) this.#platform.setLocalValue(LocalKeys.HIDE_SELF_VIEW, TRUE);
      else this.#platform.clearLocalValue(LocalKeys.HIDE_SELF_VIEW);
    },
    TOGGLE_P2P_VIEW: (state) => {
      state.isP2PView = !state.isP2PView;
      this.#platform.setLocalValue(LocalKeys.P2P_VIEW, state.isP2PView ? 'yes' : 'no');
    },

    PIN_PARTICIPANT: (state) => this.#show(state, TILES_LEFT),
    UNPIN_PARTICIPANT: (state) => this.#restoreIfFree(state),
    RECEIVE_REMOTE_VIDEO_TRACK: (state, { payloads }) =>
      this.#followShare(state, sharesScreen(payloads), true),
    REMOTE_VIDEO_TRACK_STOPPED: (state, { payloads }) =>
      this.#followShare(state, sharesScreen(payloads), false),
    SCREEN_SHARING_STARTED: (state) => this.#followShare(state, true, true),
    SECOND_CAMERA_SHARING_STARTED: (state) => this.#followShare(state, true, true),
    SCREEN_SHARING_STOPPED: (state) => this.#followShare(state, true, false),
  });

  getActiveViewType = () => this.state.view;
  isGalleryMode = () => this.state.view === GALLERY;
  isTilesOnLeft = () => this.state.view === TILES_LEFT;
  /** A phone has one kind of stage beside the gallery, as it is held. */
  allowAllViews = () => !this.#platform.isMobile();
  isSelfViewHidden = () => this.state.hidesSelf;
  isP2PViewEnabled = () => this.state.isP2PView;

  /** Whether the viewer may have the gallery now: not while something is there for all to look at. */
  isGalleryViewToggleable = (): boolean => {
    if (ParticipantSection.getVisibleCount() === 0 || this.#isStageTaken()) return false;
    return !ConferenceCall.isFocusMode() || ParticipantStore.isCurrentModerator();
  };

  #isStageTaken = (): boolean =>
    Presentations.getActive() !== undefined ||
    ParticipantSection.getPinnedParticipantID() !== undefined ||
    Boolean(ParticipantSection.getLargeParticipant()?.video?.desktop?.track);

  /** Every store that has a say here has handled the action before. */
  protected override receive(action: AnyAction): void {
    this.waitFor(ParticipantSection, ...Presentations.getStores());
    super.receive(action);
    this.#followPresentations();
    const canHaveGallery = this.isGalleryViewToggleable();
    if (canHaveGallery === this.#couldHaveGallery) return;
    this.#couldHaveGallery = canHaveGallery;
    // Whoever was pinned or shared something may simply have gone.
    if (!isVideoRecorder())
      this.change((state) => (canHaveGallery ? this.#restore(state) : this.#leaveGallery(state)));
    this.emit('CHANGE');
  }

  #followPresentations(): void {
    const isPresenting = Presentations.getActive() !== undefined;
    if (isPresenting === this.#wasPresenting) return;
    this.#wasPresenting = isPresenting;
    this.change((state) => this.#followShare(state, true, isPresenting));
  }

  /** A recording keeps the arrangement that it was started with. */
  #followShare(state: State, concerns: boolean, isOn: boolean): void {
    if (!concerns || isVideoRecorder()) return;
    if (isOn) this.#show(state, TILES_LEFT);
    else this.#restoreIfFree(state);
  }

  /**
   * Only the viewer's own choice is remembered. By itself the room merely leaves the gallery: it never moves
   * anybody between the two kinds of stage.
   */
  #show(state: State, wanted: InCallViewType, persist = false): void {
    const isPhone = this.#platform.isMobile();
    if (!persist && !isPhone && state.view !== GALLERY) return;
    if (wanted === GALLERY && !this.isGalleryViewToggleable()) {
      // whoever comes first has it as soon as there is somebody to see
      if (persist && ParticipantSection.getVisibleCount() === 0)
        this.#platform.setLocalValue(LocalKeys.IN_CALL_VIEW, CODES[GALLERY]);
      return;
    }
    const view = isPhone && wanted !== GALLERY ? this.#phoneStage : wanted;
    if (view === state.view) return;
    state.view = view;
    if (persist) this.#platform.setLocalValue(LocalKeys.IN_CALL_VIEW, CODES[view]);
  }

  /** The gallery isn't left behind what is there for all to look at. */
  #leaveGallery(state: State): void {
    if (!isVideoRecorder() && this.#isStageTaken()) this.#show(state, TILES_LEFT);
  }

  #restoreIfFree(state: State): void {
    if (this.isGalleryViewToggleable()) this.#restore(state);
  }

  #restore(state: State): void {
    const read = (key: string, byDefault = '') => this.#platform.getLocalValue(key, byDefault);
    state.hidesSelf = read(LocalKeys.HIDE_SELF_VIEW) === TRUE;
    state.isP2PView = read(LocalKeys.P2P_VIEW) !== 'no';
    const remembered = viewOf(read(LocalKeys.IN_CALL_VIEW, CODES[GALLERY]));
    state.view = this.#platform.isMobile() && remembered !== GALLERY ? this.#phoneStage : remembered;
  }

  /** A phone held upright has its tiles below the stage; across, beside it. A frame has a shape of its own. */
  #followOrientation(): void {
    const follows = !this.#platform.isIframe() || RequestHelper.getQueryStringValue('auto_view') === TRUE;
    const portrait = follows ? this.#platform.queryPortrait() : undefined;
    if (!portrait) return;
    const turn = () => {
      this.#phoneStage = portrait.matches ? TILES_BOTTOM : TILES_LEFT;
      this.change((state) => this.#show(state, state.view));
    };
    turn();
    portrait.addEventListener('change', turn);
  }
}

export const InCallViewStore = new InCallViews();
