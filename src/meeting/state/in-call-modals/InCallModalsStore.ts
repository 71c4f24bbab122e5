import { castDraft, type Draft } from 'immer';
import type { AnyAction } from '@/core/dispatcher';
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
  /** Dialogs that came by themselves while another one was open. */
  readonly waiting: readonly ShownModal[];
}

const INITIAL: State = { active: undefined, waiting: [] };

/**
 * Nobody on this page asks for these: the connection is lost or back, somebody invites. They never take a dialog
 * away from the person who uses it, but wait for its end, and what closes them closes nothing else.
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

  protected override receive(action: AnyAction): void {
    super.receive(action);
    if (action.type === 'MODAL_HIDE') {
      this.waitFor(ModalStore);
      this.change((state) => {
        if (!state.active) showNext(state);
      });
    }
    if (!isInCallModal(action)) return;
    const { type, show, data, showInPopout = false } = action;
    const modal = castDraft({ type, data, showInPopout });
    this.change((state) => {
      const isOther = state.active?.type !== type;
      if (UNCALLED.has(type) && (state.active ? isOther : ModalStore.exists())) {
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
