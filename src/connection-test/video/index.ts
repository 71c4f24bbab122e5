/** The camera's way to the conferencing service and back. */
export { TestVideoEngine } from './TestVideoEngine';
export { VideoTestActions } from './VideoTestActions';
export { VideoTestStore } from './VideoTestStore';
export type * from './videoTestPayloads';
