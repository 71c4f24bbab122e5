export { MediaPlayer } from './MediaPlayer';
export type { PlayerReports, PlayerRequests, PlayerStore } from './MediaPlayerStoreSync';
export type { MediaType } from './MediaSource';
export { MouseIdle, MouseIdleControlsContext } from './MouseIdle';
