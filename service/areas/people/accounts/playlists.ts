import type { HoldMusicPlaylist } from '../../../../src/dashboard/settings/hold-music/HoldMusicPlaylist';
import type { Data } from '../../../ground/area';
import type { Service } from '../../../ground/service';
import type { Account } from './Account';

declare module '../../../ground/area' {
  interface Data {
    holdMusic: Playlist[];
  }
}

/** What people hear while they wait, as it is kept. */
export interface Playlist {
  id: number;
  name: string;
  /** Whether accounts without the feature of playlists have it too. */
  free: boolean;
  /** The account that uploaded its music; everybody has those without one. */
  account_id: number | null;
  /** `key` names an uploaded file, or one of the client's own by its address. */
  files: { id: number; filename: string; key: string }[];
}

const isFor = (account: Account | undefined) => (playlist: Playlist) =>
  playlist.account_id === null || playlist.account_id === account?.id;

export const playlistsFor = ({ holdMusic }: Data, account: Account) => holdMusic.filter(isFor(account));

/** What is played in this account's meetings: the chosen playlist, or the first. */
export function playlistOf({ holdMusic }: Data, account: Account | undefined): Playlist | undefined {
  const own = holdMusic.filter(isFor(account));
  return own.find(({ id }) => id === account?.selected_hold_music_playlist_id) ?? own[0];
}

export const playlistDocument = (
  { files }: Pick<Service, 'files'>,
  playlist: Playlist,
): HoldMusicPlaylist => ({
  id: playlist.id,
  name: playlist.name,
  free: playlist.free,
  own: playlist.account_id !== null,
  files: playlist.files.map(({ id, filename, key }) => ({
    id,
    filename,
    url: key.startsWith('/') ? key : files.address(key),
  })),
});
