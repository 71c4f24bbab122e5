import { ResourceActions, ResourceApi, ResourceServerActions } from '@/core/resources';
import type { HoldMusicPlaylist } from './HoldMusicPlaylist';
import { validateMusic } from './validateMusic';
import './HoldMusicPlaylistStore';

const PATH = '/hold_music_playlists';

class Api extends ResourceApi<'HOLD_MUSIC_PLAYLISTS'> {
  upload(file: File, name: string): Promise<void> {
    const form = new FormData();
    form.append('name', name);
    form.append('file', file);
    return this.request('CREATE', () => this.requests.post<HoldMusicPlaylist>(`${PATH}/files`, form), {
      tag: `${PATH}#createFile`,
      succeed: (playlist) => this.ServerActions.createSuccess(playlist),
      fail: (error) => this.ServerActions.createError(reasonOf(error)),
    });
  }
}

/** The service's own words about a file that it refused. */
const reasonOf = (error: unknown) => {
  const { status, message } = (error ?? {}) as { status?: number; message?: string };
  return (status === 422 && message) || 'settings.add_music.upload_error';
};

class Actions extends ResourceActions<'HOLD_MUSIC_PLAYLISTS'> {
  getAll(): Promise<void> {
    return this.index();
  }

  /** Uploads one piece under a name; it becomes part of the account's own playlist. */
  async createFile({ file, name }: { file: File | undefined; name: string }): Promise<void> {
    const fault = validateMusic(file, name);
    if (fault) this.api.ServerActions.createError(fault);
    else if (file) await (this.api as Api).upload(file, name.trim());
  }
}

export const HoldMusicActions = new Actions(
  new Api(PATH, new ResourceServerActions('HOLD_MUSIC_PLAYLISTS')),
  'HOLD_MUSIC_PLAYLISTS',
);
