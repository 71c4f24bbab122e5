// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import app from '@/locales/en/app/shell.json';
import en from '@/locales/en/common/shell.json';
import { InLanguage } from '@/ui/text/InEnglish';
import { AlertModal, ConfirmModal, Modal, ModalActions, ModalHost, ModalStore, ModalTitle } from '.';

const page = () =>
  render(
    <InLanguage messages={{ ...en, ...app } as Record<string, string>}>
      <button type="button">Behind</button>
      <ModalHost />
    </InLanguage>,
  );
const show = (modal: React.ReactNode) => act(() => ModalActions.show(modal));

afterEach(() => act(() => ModalActions.hide()));

describe('the one place for dialogs', () => {
  it('holds the last dialog shown, and none after signing out', () => {
    const changed = vi.fn();
    const stop = ModalStore.listen('CHANGE', changed);
    page();
    show(<Modal aria-label="First" />);
    show(<Modal aria-label="Second" />);
    expect(screen.getAllByRole('dialog').map((dialog) => dialog.getAttribute('aria-label'))).toEqual([
      'Second',
    ]);
    act(() => dispatch({ type: 'ACCOUNT_SIGN_OUT' } as never));
    expect([ModalStore.exists(), screen.queryByRole('dialog')]).toEqual([false, null]);
    act(() => ModalActions.hide());
    expect(changed).toHaveBeenCalledTimes(4);
    stop();
  });

  it('lets a dialog go with its page, by "Back" or for good', () => {
    RequestHelper.navigate('/first');
    const { unmount } = page();
    const goBack = (place: string) =>
      act(() => {
        window.history.replaceState(null, '', place);
        window.dispatchEvent(new PopStateEvent('popstate'));
      });
    show(<Modal aria-label="About this page" />);
    goBack('/first?part=2');
    expect(ModalStore.exists()).toBe(true);
    goBack('/second');
    expect(ModalStore.exists()).toBe(false);
    show(<Modal aria-label="About that page" />);
    unmount();
    expect(ModalStore.exists()).toBe(false);
  });

  it('closes after a late answer only the dialog that asked', () => {
    show(<Modal aria-label="Asked" />);
    const close = ModalActions.closer();
    show(<Modal aria-label="Came since" />);
    act(close);
    expect(ModalStore.exists()).toBe(true);
    act(ModalActions.closer());
    expect(ModalStore.exists()).toBe(false);
  });

  it('keeps a dialog alive while its own state changes', async () => {
    const user = userEvent.setup();
    function Counter() {
      const [count, setCount] = useState(0);
      return (
        <Modal aria-label="Counter">
          <button type="button" onClick={() => setCount(count + 1)}>
            {count}
          </button>
        </Modal>
      );
    }
    page();
    show(<Counter />);
    await user.click(screen.getByRole('button', { name: '0' }));
    expect(screen.getByRole('button', { name: '1' })).toBeDefined();
  });
});

describe('a dialog', () => {
  it('ignores Escape unless it can be closed, and closes only the innermost', async () => {
    const user = userEvent.setup();
    const [outer, inner] = [vi.fn(), vi.fn()];
    function Nested() {
      const [isAsking, setAsking] = useState(false);
      return (
        <Modal onClose={outer}>
          <ModalTitle>Outer</ModalTitle>
          <button type="button" onClick={() => setAsking(true)}>
            Ask
          </button>
          {isAsking && (
            <Modal onClose={inner}>
              <ModalTitle>Inner</ModalTitle>
            </Modal>
          )}
        </Modal>
      );
    }
    page();
    show(<Nested />);
    await user.click(screen.getByRole('button', { name: 'Ask' }));
    expect(screen.getByRole('dialog', { name: 'Inner' })).toBeDefined();
    await user.keyboard('{Escape}');
    expect([outer.mock.calls.length, inner.mock.calls.length]).toEqual([0, 1]);
    show(<Modal aria-label="Stays" />);
    await user.keyboard('{Escape}');
    expect(screen.getByRole('dialog').querySelector('button')).toBeNull();
  });

  it('has the buttons that it was given words and work for', () => {
    const buttons = () => screen.queryAllByRole('button').map((button) => button.textContent || 'close');
    const nothing = () => {};
    page();
    show(<ConfirmModal aria-label="a">Sure?</ConfirmModal>);
    expect(buttons()).toEqual([]);
    show(<ConfirmModal title="a" onCancel={nothing} confirm="Yes" />);
    expect(buttons()).toEqual(['close', 'Yes']);
    show(<AlertModal message="Lost" code={42} onCancel={nothing} />);
    expect(buttons()).toEqual(['close', 'OK']);
    expect(screen.getByRole('alertdialog', { name: 'Lost' }).textContent).toContain('Error code: 42');
  });
});
