/** What runs the media of a call. Import it late: it brings the engine along. */
export { CallMediaContainer } from './CallMediaContainer';
export { ConferenceLibraryLoader } from './ConferenceLibraryLoader';
