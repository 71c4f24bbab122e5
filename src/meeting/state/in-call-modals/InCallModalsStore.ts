import { castDraft, type Draft } from 'immer';
import type { AnyAction, Nothing } from '@/core/dispatcher';
import { isInField } from '@/ui/layout/keyboard';
import { ModalStore } from '@/ui/modal';
import { InCallStore } from '../InCallStore';
import type { InCallModal, InCallModalData } from './InCallModal';

interface ShownModal {
  readonly type: InCallModal;
  readonly data: unknown;
  readonly showInPopout: boolean;
}

interface State {
  readonly active: ShownModal | undefined;
  /** Dialogs that came by themselves while the viewer was at something else. */
  readonly waiting: readonly ShownModal[];
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** The viewer has stopped writing. */
    WRITING_PAUSED: Nothing;
  }
}

const INITIAL: State = { active: undefined, waiting: [] };

/**
 * Nobody on this page asks for these: the connection is lost or back, somebody invites. They never take a dialog
 * away from the person who uses it, nor the keyboard from somebody who writes, but wait for the end of that, and what
 * closes them closes nothing else.
 */
const UNCALLED: ReadonlySet<string> = new Set<InCallModal>([
  'IN_CALL_MODALS_VIDEO_FAILED',
  'IN_CALL_MODALS_BREAKOUT_INVITATION',
  'IN_CALL_MODALS_BREAKOUT_HELP_REQUEST',
]);

const isInCallModal = (action: AnyAction): action is AnyAction & ShownModal & { show: boolean } =>
  action.type.startsWith('IN_CALL_MODALS_');

/** The one dialog that the room shows. */
class InCallModalsState extends InCallStore<State> {
  getActive = (): InCallModal | null => this.state.active?.type ?? null;
  getData = <T extends InCallModal>(): InCallModalData[T] | null =>
    (this.state.active?.data as InCallModalData[T]) ?? null;
  showInPopout = (): boolean => this.state.active?.showInPopout ?? false;
  /** Whether a dialog is due as soon as the viewer has stopped writing. */
  isAwaitingPause = (): boolean =>
    this.state.active === undefined && this.state.waiting.length > 0 && !ModalStore.exists();

  protected override receive(action: AnyAction): void {
    super.receive(action);
    if (action.type === 'MODAL_HIDE' || action.type === 'WRITING_PAUSED') {
      this.waitFor(ModalStore);
      this.change((state) => {
        if (!state.active && !ModalStore.exists()) showNext(state);
      });
    }
    if (!isInCallModal(action)) return;
    const { type, show, data, showInPopout = false } = action;
    const modal = castDraft({ type, data, showInPopout });
    this.change((state) => {
      const isOther = state.active?.type !== type;
      const isBusy = state.active ? isOther : ModalStore.exists() || isInField();
      if (UNCALLED.has(type) && isBusy) {
        state.waiting = state.waiting.filter((one) => one.type !== type);
        if (show) state.waiting.push(modal);
      } else if (show) state.active = modal;
      else showNext(state);
    });
  }
}

function showNext(state: Draft<State>): void {
  state.active = state.waiting.shift();
}

export const InCallModalsStore = new InCallModalsState(INITIAL);
