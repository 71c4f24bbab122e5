export { PopoutWindow } from './PopoutWindow';
