import type { ReactNode } from 'react';
import type { Id, ToastOptions, toast, UpdateOptions } from 'react-toastify/unstyled';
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

type Library = typeof toast;

/** The library that draws them comes with the first container: screens don't wait for it. */
let library: Library | undefined;
const open = new Set<Id>();
/** Toasts that came before their container, each with that one's id. */
const waiting = new Map<Id, { containerId: Id; show: (by: Library) => void }>();
let lastId = 0;

/** A new release waits until it can have been read, but not for what stays until somebody answers it. */
let newest: Id | undefined;
keepPageWhile(() => waiting.size > 0 || (newest !== undefined && Boolean(library?.isActive(newest))));

/** This container is there: what has waited for it appears. Gives back what says that it has gone. */
export function openToasts(by: Library, containerId: Id): () => void {
  library = by;
  open.add(containerId);
  for (const [id, toast] of waiting)
    if (toast.containerId === containerId) {
      waiting.delete(id);
      toast.show(by);
    }
  return () => void open.delete(containerId);
}

function showBy(kind: 'default' | 'success' | 'error' | 'warn' | 'info') {
  return (content: Content, options?: ToastOptions): Id => {
    lastId += 1;
    const toastId = options?.toastId ?? `toast-${lastId}`;
    const containerId = options?.containerId ?? TOAST_CONTAINER;
    const show = (by: Library) => {
      (kind === 'default' ? by : by[kind])(content, { ...defaults, ...options, toastId });
      if (options?.autoClose !== false) newest = toastId;
    };
    if (library && open.has(containerId)) show(library);
    else if (!waiting.has(toastId)) waiting.set(toastId, { containerId, show });
    return toastId;
  };
}

/** Says for a moment what just happened. Each call gives the toast's id. */
export const Toasts = {
  default: showBy('default'),
  success: showBy('success'),
  error: showBy('error'),
  warn: showBy('warn'),
  info: showBy('info'),
  dismiss(id: Id): void {
    if (!waiting.delete(id)) library?.dismiss(id);
  },
  isActive: (id: Id): boolean => waiting.has(id) || Boolean(library?.isActive(id)),
  update(id: Id, options: UpdateOptions): void {
    const update = (by: Library) => by.update(id, { containerId: TOAST_CONTAINER, ...options });
    const held = waiting.get(id);
    if (held)
      waiting.set(id, {
        ...held,
        show: (by) => {
          held.show(by);
          update(by);
        },
      });
    else if (library) update(library);
  },
};
