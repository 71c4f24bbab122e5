export { CallMedia, type MediaEngine } from './CallMedia';
