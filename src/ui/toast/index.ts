export { ToastContainer } from './ToastContainer';
export { TOAST_CONTAINER, Toasts } from './Toasts';
