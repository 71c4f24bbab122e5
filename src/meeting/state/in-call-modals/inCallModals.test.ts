// @vitest-environment jsdom
import { beforeEach, expect, it } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { ModalActions } from '@/ui/modal';
import { InCallModalActions, InCallModalsStore } from './index';

const actions = InCallModalActions;
/**
 * The name without its prefix, or null when no dialog is active.
 */
const active = () => InCallModalsStore.getActive()?.replace('IN_CALL_MODALS_', '') ?? null;

// Hiding the page's dialog may bring a waiting one forward, and the reset that follows takes that
// away too.
beforeEach(() => {
  ModalActions.hide();
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
});

// A dialog that somebody asks for replaces the active one without waiting. Settings then close
// through the action for device selection, as the store closes whatever is active.
it('shows one dialog at a time, and closes it however it is asked to', () => {
  actions.showConfirmLeaveCall();
  actions.showSettingsModal();
  expect([active(), InCallModalsStore.getData()]).toEqual(['SETTINGS', { activeTab: 'SELECT_DEVICE_TAB' }]);
  actions.hideSelectDevices();
  expect(active()).toBeNull();
  actions.showConfirmClearWhiteboard('shared_7', true);
  expect([active(), InCallModalsStore.showInPopout()]).toEqual(['CONFIRM_CLEAR_WHITEBOARD', true]);
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  expect([active(), InCallModalsStore.getData(), InCallModalsStore.showInPopout()]).toEqual([
    null,
    null,
    false,
  ]);
});

// Help request and failed video both queue behind the admin dialog. Hiding the failed video first
// only takes it out of the queue, so the help request is next; hiding it again changes nothing,
// since another dialog is active by then.
it('lets what comes by itself wait, and close nothing but itself', () => {
  actions.showBreakoutAdmin();
  actions.showBreakoutHelpRequest();
  actions.showVideoFailed();
  actions.hideVideoFailed();
  expect(active()).toBe('BREAKOUT_ADMIN');
  actions.hideBreakoutAdmin();
  expect(active()).toBe('BREAKOUT_HELP_REQUEST');
  actions.hideVideoFailed();
  expect(active()).toBe('BREAKOUT_HELP_REQUEST');
  actions.hideBreakoutHelpRequest();
  expect(active()).toBeNull();
});

// A dialog outside the room's own also counts as busy, and its MODAL_HIDE lets the first in the
// queue through.
it('waits for the dialogs of the page too', () => {
  ModalActions.show('Choose a file');
  actions.showVideoFailed();
  expect(active()).toBeNull();
  ModalActions.hide();
  expect(active()).toBe('VIDEO_FAILED');
});

it('takes the keyboard from nobody who writes, unless they have asked for it', () => {
  const field = document.body.appendChild(document.createElement('textarea'));
  field.focus();
  actions.showBreakoutHelpRequest();
  expect([active(), InCallModalsStore.isAwaitingPause()]).toEqual([null, true]);
  // The pause is taken at its word: the field still has the focus, yet the waiting dialog opens.
  dispatch({ type: 'WRITING_PAUSED' });
  expect(active()).toBe('BREAKOUT_HELP_REQUEST');
  actions.hideBreakoutHelpRequest();
  actions.showConfirmLeaveCall();
  expect(active()).toBe('CONFIRM_LEAVE_CALL');
  // The tests share one document, and a field left with the focus would make later dialogs wait.
  field.remove();
});
