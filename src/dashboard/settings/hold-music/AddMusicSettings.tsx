/*
 * Takes a name and one audio file, lets the person listen to it, and uploads both. The drop zone's
 * results pass through take, which keeps the file, the refusal and the notice in step. Saving
 * hands file and name to HoldMusicActions, which checks them before anything is sent. After a
 * success the page moves on to the hold music settings and tells them which playlist the piece
 * went into.
 */
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { AssetPath } from '@/core/platform';
import { DropZone } from '@/ui/drop/DropZone';
import { useFileAddress } from '@/ui/drop/useFileAddress';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { rememberPlace } from '@/ui/navigation/rememberPlace';
import { Text } from '@/ui/text';
import { HoldMusicActions } from './HoldMusicActions';
import './hold-music.css';

/**
 * The way back, and the place to go after an upload.
 */
const HOLD_MUSIC = `${Paths.SETTINGS}/hold_music`;

/**
 * Stands in for the warning icon when a file is refused and the feature is on. The empty alt keeps
 * it from screen readers, as the title already says what went wrong.
 */
const Mascot = () => (
  <img src={AssetPath.getPath('/images/zeq/tufflet/tufflet-surprised.png')} width={175} alt="" />
);

/** Plays a file from this device. */
const Preview = ({ file }: { file: File }) => (
  // biome-ignore lint/a11y/useMediaCaption: music has no words to read
  <audio className="add-music__player" controls src={useFileAddress(file)}>
    <Text id="settings.add_music.browser_no_support" />
  </audio>
);

/** Uploads one piece of music that people hear while they wait. */
export function AddMusicSettings() {
  const navigate = useNavigate();
  const saving = useSaving('settings.hold_music.save_success');
  const hasMascot = useStore(Features, () => Features.enabled('FEATURE_FLAG_SHOW_TUFFLET'));
  const [file, setFile] = useState<File>();
  // Kept apart from the file, because having none means two things: nothing was chosen yet, or the
  // last choice was refused.
  const [isRefused, setRefused] = useState(false);
  const [name, setName] = useState('');
  // The file may still be undefined here: createFile then answers with an error instead of
  // uploading. The outcome is returned so that the form can report it.
  const upload = async () => {
    // Has to be called before the wait. Someone who went elsewhere during a long upload is then
    // not pulled away to the playlists.
    const isStillHere = rememberPlace();
    const outcome = await HoldMusicActions.createFile({ file, name });
    // The id travels in the location's state, where the hold music page reads it to put that
    // playlist in its field.
    if (outcome.data && isStillHere()) navigate(HOLD_MUSIC, { state: { playlist: outcome.data.id } });
    return outcome;
  };

  // Undefined stands for a refusal. It also removes a file taken earlier, so the preview
  // disappears and the old file can't be uploaded under the message of the new one. Of several
  // dropped files only the first arrives here.
  const take = (taken: File | undefined) => {
    setFile(taken);
    setRefused(!taken);
    saving.setNotice(undefined);
  };
  return (
    <SavingForm saving={saving} onSave={upload} back={() => navigate(HOLD_MUSIC)}>
      <p className="quiet">
        <Text id="settings.add_music.description" />
      </p>
      <TextField
        id="music-name"
        fieldClassName="half"
        label={<Text id="settings.add_music.name" />}
        autoComplete="off"
        maxLength={100}
        value={name}
        onChange={({ target }) => setName(target.value)}
      />
      <div className="stack stack--tight">
        <p className="field__label">
          <Text id="settings.add_music.file" />
        </p>
        <DropZone
          // File endings are listed too: systems have several names for the kinds.
          accept="audio/mp3, audio/wav, audio/mpeg, .mp3, .wav"
          icon={isRefused ? hasMascot ? <Mascot /> : 'circle-alert' : 'music'}
          title={
            <Text
              id={
                isRefused
                  ? 'settings.add_music.unsupported_file'
                  : file
                    ? { text: file.name }
                    : 'settings.add_music.drop'
              }
            />
          }
          note={!isRefused && <Text id="settings.add_music.accepts_files" />}
          onDrop={([first]) => take(first)}
          onRefuse={() => take(undefined)}
        />
        {file && <Preview file={file} />}
      </div>
    </SavingForm>
  );
}
