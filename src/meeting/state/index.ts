/** The meeting as every screen of the room reads it, and what they call to change it. */
export * from './cable-connection';
export * from './conference';
export { derived } from './derived';
export { InCallStore } from './InCallStore';
export * from './in-call-modals';
export * from './in-call-view';
export { isVideoRecorder } from './isVideoRecorder';
export * from './participant-section';
export * from './participants';
export * from './passcodes';
export * from './presentations';
export * from './side-panels';
export * from './window-state';
