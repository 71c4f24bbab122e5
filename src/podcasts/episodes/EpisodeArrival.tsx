/*
 * Tells a host how an episode's recordings are getting on. Uploads known to EpisodeUploads for
 * this episode come first, each with its own state; without them the record decides between
 * showing nothing and a link for adding a recording. Failed uploads can be retried or forgotten by
 * their key.
 */
import { useStore } from '@/core/dispatcher';
import { IconButton } from '@/ui/button/IconButton';
import { Link } from '@/ui/link/Link';
import { Text, useIntl, useMessage } from '@/ui/text';
import type { Episode } from '../data';
import { type EpisodeUpload, EpisodeUploads, namesOf } from './EpisodeUploads';
import { useUploadProgress } from './UploadRecordingsModal';

/**
 * A component of its own, so that the progress hook runs just while a file is being sent and its
 * ticks redraw this text alone. The percent style multiplies by 100, so 45 is passed as 0.45 and
 * reads "45%".
 */
function Progress() {
  const { formatNumber } = useIntl();
  const [progress] = useUploadProgress();
  return (
    <>
      <Text id="upload_recordings_modal.title" /> {formatNumber(progress / 100, { style: 'percent' })}
    </>
  );
}

function Upload({ upload }: { upload: EpisodeUpload }) {
  const say = useMessage();
  const { key, state } = upload;
  if (state !== 'failed')
    return (
      <span className="small quiet">
        {state === 'sending' ? <Progress /> : <Text id="drive.uploading_file.status.pending" />}
      </span>
    );
  // Goes into both button labels, so that a screen reader can tell several failed uploads apart.
  const name = namesOf(upload);
  return (
    <span className="line">
      <span className="small episode__fault" title={name}>
        <Text id="drive.uploading_file.status.rejected" />
      </span>
      <IconButton
        icon="repeat"
        size="small"
        label={`${say('buttons.retry')} ${name}`}
        onClick={() => EpisodeUploads.again(key)}
      />
      <IconButton
        icon="remove"
        size="small"
        label={say('buttons.remove_named', { name })}
        onClick={() => EpisodeUploads.forget(key)}
      />
    </span>
  );
}

/** What an episode's host reads of recordings that are on their way, got stuck, or aren't there. `to`: adds one. */
export function EpisodeArrival({ episode, to }: { episode: Episode; to: string }) {
  const { id, sounds = [], is_processing, subject } = episode;
  // Has to stay above the returns below, as hooks must run in the same order on each render.
  const uploads = useStore(EpisodeUploads, () => EpisodeUploads.of(id));
  // Uploads outrank the record: an episode that already has sounds still shows files being added
  // to it.
  if (uploads.length > 0) return uploads.map((upload) => <Upload key={upload.key} upload={upload} />);
  // Sounds may be absent from the record, hence the empty default above. The warning appears when
  // there is no upload, no sound and no processing.
  if (sounds.length > 0 || is_processing) return null;
  return (
    <span className="small line line--wrap">
      <span className="episode__fault">
        <Text id="episode_recordings.none" />
      </span>
      <Link to={to}>
        <Text id="episode_recordings.drop" />
        <span className="unseen">: {subject}</span>
      </Link>
    </span>
  );
}
