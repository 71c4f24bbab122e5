/*
 * Fetches the hold music playlists, lets the person select one and, with the playlist feature,
 * listen to its pieces. The choice is held locally until it is saved to the account, while the
 * list itself is read from the store. Deleting a piece fetches the list again, so a playlist can
 * vanish while it is selected; the form then falls back to the saved one. Arriving from an upload
 * brings a playlist id in the location's state, which is used once and cleared.
 */
import { useEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { RecordingPlayback } from '@/recordings/playback-bar';
import { Account, AccountActions } from '@/session/account';
import { About } from '@/ui/button/About';
import { buttonClasses } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { Card } from '@/ui/card/Card';
import { DataFetcher } from '@/ui/data/DataFetcher';
import { askFirst } from '@/ui/form/askFirst';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Link } from '@/ui/link/Link';
import { Select } from '@/ui/select/Select';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { HoldMusicActions } from './HoldMusicActions';
import type { HoldMusicFile, HoldMusicPlaylist } from './HoldMusicPlaylist';
import { HoldMusicPlaylistStore } from './HoldMusicPlaylistStore';
import './hold-music.css';

/** The pieces of a playlist, to listen to; one's own can be deleted. */
function Songs({ name, files, own }: HoldMusicPlaylist) {
  const say = useMessage();
  // Nothing is updated here after a success: deleteFile fetches the playlists again, and the new
  // list comes in through the store.
  async function remove({ id, filename }: HoldMusicFile) {
    const isSure = await askFirst({
      title: <Text id="settings.hold_music.delete" values={{ name: filename }} />,
      children: <Text id="settings.hold_music.delete.description" />,
      confirm: <Text id="buttons.delete" />,
      confirmType: 'error',
      cancel: <Text id="buttons.cancel" />,
    });
    // Without a yes the second half isn't evaluated, so no request is sent. Only a failed deletion
    // raises the toast.
    if (isSure && (await HoldMusicActions.deleteFile(id)).error) Toasts.error(say('errors.generic_error'));
  }
  // File addresses may be relative to the service, so inside the phone shell they get the API
  // prefix; elsewhere they are used as they are. The delete button depends on own, as only the
  // account's own music can be deleted.
  return (
    <div>
      <p className="quiet">
        <Text id="settings.hold_music.playlist_description" values={{ name, count: files.length }} />
      </p>
      <ul className="hold-music-songs">
        {files.map((file) => (
          <About key={file.id}>
            {(nameId) => (
              <li className="hold-music-songs__song">
                <h3 className="strong" id={nameId}>
                  {file.filename}
                </h3>
                <div className="hold-music-songs__tools">
                  <RecordingPlayback
                    url={Platform.isPhoneShell() ? RequestHelper.prefixApiUrl(file.url) : file.url}
                  />
                  {own && (
                    <IconButton
                      icon="trash"
                      size="small"
                      label={say('buttons.remove_named', { name: file.filename })}
                      onClick={() => void remove(file)}
                    />
                  )}
                </div>
              </li>
            )}
          </About>
        ))}
      </ul>
    </div>
  );
}

/**
 * Works out the selected playlist from three sources: the local choice, the saved id and the list
 * in the store.
 */
function PlaylistForm() {
  const say = useMessage();
  const saving = useSaving('settings.hold_music.save_success', 'settings.invitations.save_error');
  // Without the first flag only free playlists are offered, and neither the heading nor the pieces
  // are shown. The second opens the upload card, but only together with the first.
  const [hasPlaylists, canUpload] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_NEW_HOLD_MUSIC'),
    Features.enabled('FEATURE_FLAG_UPLOAD_HOLD_MUSIC'),
  ]);
  const playlists = useStore(HoldMusicPlaylistStore, () => HoldMusicPlaylistStore.all());
  // Whoever comes from uploading music sees where it went.
  const { state } = useLocation() as { state: { playlist?: number } | null };
  const navigate = useNavigate();
  // A missing id becomes null, the same value that is saved when no playlist is found.
  const saved = useStore(Account, () => Account.get('selected_hold_music_playlist_id') ?? null);
  // Taken out so that the effect below depends on this function and not on the whole saving
  // object.
  const { setNotice } = saving;
  // Handles an arrival from the upload page once. Clearing the state runs the effect again, and
  // that run ends at the first check.
  useEffect(() => {
    if (!state) return;
    // The new playlist stands in the field, but callers go on hearing what was saved.
    if (state.playlist !== saved) setNotice({ type: 'info', content: 'settings.hold_music.uploaded' });
    // Replaces the history entry instead of adding one. Otherwise the state would stay with the
    // entry, and a reload or a step back to it would announce the upload again.
    navigate('.', { replace: true, state: null });
  }, [state, saved, navigate, setNotice]);
  // The uploaded playlist, if there is one, is offered as the first choice over the saved one. The
  // choice may name a playlist that is gone: with 3 saved and 8 chosen, deleting the last piece of
  // 8 makes the lookup below fall back to 3. Saving sends the id of the playlist that was found,
  // not the chosen id, so a vanished one isn't sent; if neither is found it sends null.
  const [chosen, setChosen] = useEdited(saved, state?.playlist);
  // One's own goes with its last piece.
  const playlist = playlists.find(({ id }) => id === chosen) ?? playlists.find(({ id }) => id === saved);
  // Used twice: as the visible heading, which needs the playlist feature, and as the label of the
  // select, which is there in both cases.
  const title = hasPlaylists ? 'settings.hold_music.curated_music_playlist' : 'settings.hold_music.title';
  return (
    <>
      <SavingForm
        saving={saving}
        onSave={() => AccountActions.update({ selected_hold_music_playlist_id: playlist?.id ?? null })}
      >
        <div className="stack stack--tight">
          {hasPlaylists && (
            <h2 className="strong">
              <Text id={title} />
            </h2>
          )}
          <Select
            className="half"
            aria-label={say(title)}
            options={playlists
              .filter(({ free }) => free || hasPlaylists)
              .map(({ id, name, files }) => ({
                value: id,
                label: files.length ? name : say('settings.hold_music.silence'),
              }))}
            value={playlist?.id}
            onChange={(option) => option && setChosen(option.value)}
          />
        </div>
      </SavingForm>
      {hasPlaylists && playlist && playlist.files.length > 0 && <Songs key={playlist.id} {...playlist} />}
      {hasPlaylists && canUpload && (
        <Card title={<Text id="settings.hold_music.upload_title" />}>
          <div className="stack">
            <p className="quiet">
              <Text id="settings.hold_music.upload.has_feature" />
            </p>
            <div>
              <Link to={`${Paths.SETTINGS}/add_music`} className={buttonClasses({ look: 'tertiary' })}>
                <Text id="settings.hold_music.upload_button" />
              </Link>
            </div>
          </div>
        </Card>
      )}
    </>
  );
}

/** What people hear while they wait for this person's meetings. */
export function HoldMusicSettings() {
  // Adds only the paragraph about uploading; PlaylistForm reads the same flag for itself.
  const hasPlaylists = useStore(Features, () => Features.enabled('FEATURE_FLAG_NEW_HOLD_MUSIC'));
  // The form sits inside the fetcher, which is told to wait for the store's INDEX event, since its
  // lookups need the list.
  return (
    <DataFetcher
      fetchAction={() => HoldMusicActions.getAll()}
      waitForEvents={[{ store: HoldMusicPlaylistStore, event: 'INDEX' }]}
    >
      <div className="stack stack--tight quiet">
        <p>
          <Text id="settings.hold_music_upload.description" />
        </p>
        {hasPlaylists && (
          <p>
            <Text id="settings.hold_music_upload.description.upload" />
          </p>
        )}
      </div>
      <PlaylistForm />
    </DataFetcher>
  );
}
