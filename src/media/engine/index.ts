/** What a conference outside a meeting needs of the engine: the connection test runs one. */
export { EventManager } from './EventManager';
export { VideoConfiguration } from './VideoConfiguration';
