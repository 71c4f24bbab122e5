import { useEffect } from 'react';
import { ToastContainer as Container, Slide, type ToastContainerProps, toast } from 'react-toastify/unstyled';
import { IconButton } from '../button/IconButton';
import { isForText, letterOf } from '../layout/keyboard';
import { useMessage } from '../text';
import { openToasts, TOAST_CONTAINER } from './Toasts';
import './toast.css';

export { Bounce, cssTransition, Flip, Slide, Zoom } from 'react-toastify/unstyled';

const leadsToToasts = (event: KeyboardEvent) => event.altKey && letterOf(event) === 't' && !isForText(event);

/**
 * Where the toasts of one container id appear. Without properties it is the one that `Toasts` speaks to. It stays
 * reachable while a dialog is open.
 */
export function ToastContainer(props: ToastContainerProps) {
  const say = useMessage();
  const { containerId = TOAST_CONTAINER } = props;
  useEffect(() => openToasts(toast, containerId), [containerId]);
  // One that goes, after a press on it for instance, takes the focus along without a word: the others would stay.
  useEffect(
    () =>
      toast.onChange(({ status, id }) => {
        const isLeft = document.getElementById(String(id))?.contains(document.activeElement);
        if (status === 'removed' && isLeft) toast.play();
      }),
    [],
  );
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: who reads them by keyboard has time for it, as who points at them has
    <div data-react-aria-top-layer="true" onFocus={() => toast.pause()} onBlur={() => toast.play()}>
      <Container
        aria-label={`${say('chat.notifications')} Alt+T`}
        hotKeys={leadsToToasts}
        containerId={TOAST_CONTAINER}
        transition={Slide}
        closeButton={({ closeToast }) => (
          <IconButton icon="remove" size="xsmall" label={say('buttons.close')} onClick={closeToast} />
        )}
        {...props}
      />
    </div>
  );
}
