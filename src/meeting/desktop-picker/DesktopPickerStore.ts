/*
 * Holds the state of the picker and answers whoever opened it. Showing starts from the initial
 * state and keeps the asker's callback; sources, mark, type and audio then change while the picker
 * is open. Sharing, hiding, a reset of the call and signing out all run the same function, which
 * puts the initial state back. A callback that differs before and after an action is the sign that
 * a choice has ended.
 */
import { castDraft } from 'immer';
import { type Action, type AnyAction, Store } from '@/core/dispatcher';
import type { DesktopSource } from '@/core/platform';
import type { DesktopSourceType } from './DesktopPicker';
import type { DesktopPickerOptions, OnSourceChoose } from './DesktopPickerActions';

interface State {
  readonly visible: boolean;
  readonly options: DesktopPickerOptions | undefined;
  readonly callback: OnSourceChoose | undefined;
  readonly sources: readonly DesktopSource[];
  readonly selectedSource: string | undefined;
  readonly type: DesktopSourceType;
  readonly screenShareAudio: boolean;
}

const INITIAL: State = {
  visible: false,
  options: undefined,
  callback: undefined,
  sources: [],
  selectedSource: undefined,
  type: 'screen',
  screenShareAudio: false,
};

/** What can be shared from the desktop shell, and what the viewer is about to share. */
class DesktopPickerState extends Store<State> {
  protected override handlers = this.handle({
    // Type and audio from the last time don't carry over. Opening with another callback while one
    // is waiting answers the first asker with an empty id.
    DESKTOP_PICKER_SHOW: (state, { options, onSourceChoose }) =>
      void Object.assign(state, INITIAL, { visible: true, options, callback: onSourceChoose }),
    DESKTOP_PICKER_RECEIVE_SOURCES: (state, { sources }) => {
      // the last answer comes after the choice
      if (!state.visible) return;
      state.sources = castDraft([...sources]);
      // Marks the first source unless a mark exists, so a repeated answer of a and b doesn't move
      // the mark from b back to a.
      state.selectedSource ??= sources[0]?.id;
    },
    DESKTOP_PICKER_RECEIVE_SOURCES_ERROR: (state, { error }, emit) => {
      Object.assign(state, { sources: [], selectedSource: undefined });
      emit('ERROR', error);
    },
    DESKTOP_PICKER_SET_SELECTED_SOURCE: (state, { sourceId }) => {
      state.selectedSource = sourceId;
    },
    DESKTOP_PICKER_SET_TYPE: (state, { sourceType }) =>
      void Object.assign(state, { type: sourceType, sources: [], selectedSource: undefined }),
    DESKTOP_PICKER_SET_SCREENSHARE_AUDIO: (state, { screenShareAudio }) => {
      state.screenShareAudio = screenShareAudio;
    },
    DESKTOP_PICKER_HIDE: close,
    DESKTOP_PICKER_SELECT_SOURCE: close,
    RESET_CONFERENCE_CALL_STORES: close,
    ACCOUNT_SIGN_OUT: close,
  });

  isVisible = () => this.state.visible;
  getOptions = () => this.state.options;
  getType = () => this.state.type;
  getSources = () => this.state.sources;
  getSelectedSource = () => this.state.selectedSource;
  screenShareAudio = () => this.state.screenShareAudio;

  /** Whoever asked for a source gets one answer, however the choice ends. */
  protected override receive(action: AnyAction): void {
    // Read before the handlers run: closing wipes all three, and the asker would be told the
    // initial type and audio instead of the chosen ones.
    const { callback, type, screenShareAudio } = this.state;
    super.receive(action);
    if (!callback || callback === this.state.callback) return;
    const { sourceId } = action as Partial<Action<'DESKTOP_PICKER_SELECT_SOURCE'>>;
    callback(sourceId ?? '', type, screenShareAudio);
  }
}

function close(state: object): void {
  Object.assign(state, INITIAL);
}

export const DesktopPickerStore = new DesktopPickerState(INITIAL);
