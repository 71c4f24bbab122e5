/*
 * Creates the store of hold music playlists and registers their type with the resource lists.
 */
import { ResourceListStore } from '@/core/resources';
import type { HoldMusicPlaylist } from './HoldMusicPlaylist';

declare module '@/core/resources' {
  interface ListResources {
    HOLD_MUSIC_PLAYLISTS: HoldMusicPlaylist;
  }
}

export const HoldMusicPlaylistStore = new ResourceListStore('HOLD_MUSIC_PLAYLISTS');
