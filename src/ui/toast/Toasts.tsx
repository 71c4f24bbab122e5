import type { ReactNode } from 'react';
import { type Id, type ToastOptions, toast, type UpdateOptions } from 'react-toastify/unstyled';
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
const merged = (options?: ToastOptions) => ({ ...defaults, ...options });

/** Says for a moment what just happened. Each call gives the toast's id. */
export const Toasts = {
  default: (content: Content, options?: ToastOptions): Id => toast(content, merged(options)),
  success: (content: Content, options?: ToastOptions): Id => toast.success(content, merged(options)),
  error: (content: Content, options?: ToastOptions): Id => toast.error(content, merged(options)),
  warn: (content: Content, options?: ToastOptions): Id => toast.warn(content, merged(options)),
  info: (content: Content, options?: ToastOptions): Id => toast.info(content, merged(options)),
  dismiss: (id: Id): void => toast.dismiss(id),
  isActive: (id: Id): boolean => toast.isActive(id),
  update: (id: Id, options: UpdateOptions): void =>
    toast.update(id, { containerId: TOAST_CONTAINER, ...options }),
};
