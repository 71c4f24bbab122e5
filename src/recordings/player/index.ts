export { MediaPlayer } from './MediaPlayer';
export type { PlayerReports, PlayerRequests } from './MediaPlayerStoreSync';
