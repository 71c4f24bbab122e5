import type { ReactNode } from 'react';
import { type Id, type ToastOptions, toast, type UpdateOptions } from 'react-toastify/unstyled';
import { keepPageWhile } from '@/core/requests';
import { Icon, type IconName } from '../icon/Icon';

/** The container that every screen has. */
export const TOAST_CONTAINER = 'ToastContainerDefault';

const signs: Partial<Record<string, IconName>> = {
  success: 'check',
  warning: 'warning',
  error: 'circle-alert',
  info: 'info',
};

const defaults: ToastOptions = {
  containerId: TOAST_CONTAINER,
  theme: 'colored',
  position: 'bottom-left',
  autoClose: 5000,
  pauseOnFocusLoss: true,
  hideProgressBar: true,
  closeOnClick: true,
  pauseOnHover: true,
  draggable: true,
  // Colour alone says nothing to some: each kind has its sign.
  icon: ({ type }) => signs[type] && <Icon name={signs[type]} />,
};

type Content = ReactNode;

/**
 * Toasts that came before their container. The library keeps them only until it has any container at all, and the
 * meeting's chat has one of its own, which may be there first.
 */
const waiting = new Map<Id, () => void>();
let isOpen = false;
let lastId = 0;

/** A new release waits until it can have been read. */
let newest: Id | undefined;
keepPageWhile(() => waiting.size > 0 || (newest !== undefined && toast.isActive(newest)));

/** The container is there: what has waited for it appears. Gives back what says that it has gone. */
export function openToasts(): () => void {
  isOpen = true;
  const toasts = [...waiting.values()];
  waiting.clear();
  for (const show of toasts) show();
  return () => {
    isOpen = false;
  };
}

function showBy(make: typeof toast | typeof toast.success) {
  return (content: Content, options?: ToastOptions): Id => {
    lastId += 1;
    const toastId = options?.toastId ?? `toast-${lastId}`;
    const show = () => {
      make(content, { ...defaults, ...options, toastId });
      newest = toastId;
    };
    if (isOpen || (options?.containerId ?? TOAST_CONTAINER) !== TOAST_CONTAINER) show();
    else if (!waiting.has(toastId)) waiting.set(toastId, show);
    return toastId;
  };
}

/** Says for a moment what just happened. Each call gives the toast's id. */
export const Toasts = {
  default: showBy(toast),
  success: showBy(toast.success),
  error: showBy(toast.error),
  warn: showBy(toast.warn),
  info: showBy(toast.info),
  dismiss(id: Id): void {
    if (!waiting.delete(id)) toast.dismiss(id);
  },
  isActive: (id: Id): boolean => waiting.has(id) || toast.isActive(id),
  update(id: Id, options: UpdateOptions): void {
    const update = () => toast.update(id, { containerId: TOAST_CONTAINER, ...options });
    const show = waiting.get(id);
    if (show)
      waiting.set(id, () => {
        show();
        update();
      });
    else update();
  },
};
