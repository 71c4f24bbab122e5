import { deleteOnce, keepPage, type Outcome, settle } from '@/core/requests';
import { ResourceActions, ResourceApi, ResourceServerActions } from '@/core/resources';
import type { HoldMusicPlaylist } from './HoldMusicPlaylist';
import { validateMusic } from './validateMusic';
import './HoldMusicPlaylistStore';

const PATH = '/hold_music_playlists';

class Api extends ResourceApi<'HOLD_MUSIC_PLAYLISTS'> {
  upload(file: File, name: string) {
    const form = new FormData();
    form.append('name', name);
    form.append('file', file);
    const send = () => this.requests.post<HoldMusicPlaylist>(`${PATH}/files`, form);
    return this.request('CREATE', () => keepPage(send), {
      tag: `${PATH}#createFile`,
      succeed: (playlist) => this.ServerActions.createSuccess(playlist),
      reason: reasonOf,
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
  getAll() {
    return this.index();
  }

  /** Takes away a piece of the account's own music, and the playlist with its last one. */
  async deleteFile(id: number): Promise<Outcome> {
    const outcome = await settle(() => deleteOnce(`${PATH}/files/${id}`));
    if (!outcome.error) await this.getAll();
    return outcome;
  }

  /** Uploads one piece under a name; it becomes part of the account's own playlist. */
  async createFile({
    file,
    name,
  }: {
    file: File | undefined;
    name: string;
  }): Promise<Outcome<HoldMusicPlaylist>> {
    const fault = validateMusic(file, name);
    if (!fault && file) return (this.api as Api).upload(file, name.trim());
    const error = fault ?? 'settings.add_music.required_file';
    this.api.ServerActions.createError(error);
    return { error };
  }
}

export const HoldMusicActions = new Actions(
  new Api(PATH, new ResourceServerActions('HOLD_MUSIC_PLAYLISTS')),
  'HOLD_MUSIC_PLAYLISTS',
);
