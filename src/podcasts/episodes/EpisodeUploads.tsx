import { Store } from '@/core/dispatcher';
import { UploadLine } from '@/core/slices';
import { errorText } from '@/locales';
import { RecordingAPI, RecordingStore, RecordingUploadChannel } from '@/recordings/list';
import { Account } from '@/session/account';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/** What an episode still has to get, and which of its recordings are to go before that. */
export interface EpisodeUpload {
  readonly key: number;
  readonly episodeId: number;
  /** Files that haven't arrived. */
  readonly files: readonly File[];
  readonly deleted: readonly number[];
  /** How many files there were at first. */
  readonly total: number;
  readonly state: 'waiting' | 'sending' | 'failed';
  /** Why it failed, where that is known: the id of a text, or the service's own words. */
  readonly fault?: string | undefined;
}

type Wish = Pick<EpisodeUpload, 'episodeId' | 'files' | 'deleted'>;
type Rest = Pick<EpisodeUpload, 'files' | 'deleted' | 'fault'>;

/** The service says first whether this account may bring recordings of the episode. */
const admitted = (episodeId: number) =>
  new Promise<boolean>((answer) => {
    const end = (isAdmitted: boolean) => {
      for (const stop of ends) stop();
      answer(isAdmitted);
    };
    const ends = [
      RecordingUploadChannel.listen('CHANNEL_CONNECTED', () => end(true)),
      RecordingUploadChannel.listen('CHANNEL_REJECTED', () => end(false)),
    ];
    RecordingAPI.subscribeToRecordingUploadChannel(episodeId, Account.get('token') ?? '');
  });

async function deleteAll(ids: readonly number[]): Promise<readonly number[]> {
  const outcomes = await Promise.all(ids.map((id) => RecordingAPI.deleteRecording(id)));
  return ids.filter((_, place) => outcomes[place]?.error !== undefined);
}

/** What is left when it ends: nothing, when all went well. Nothing is sent while something is to be deleted. */
async function send({ episodeId, files, deleted }: EpisodeUpload): Promise<Rest> {
  RecordingStore.resetUploadState();
  try {
    if (!(await admitted(episodeId))) return { files, deleted, fault: 'errors.generic_error' };
    const kept = await deleteAll(deleted);
    if (kept.length)
      return { files, deleted: kept, fault: 'upload_recordings_modal.delete_recordings_failed' };
    const missing = files.length ? await RecordingAPI.upload(episodeId, files) : [];
    return { files: missing, deleted: [], fault: RecordingStore.getUploadRefusal() ?? undefined };
  } finally {
    RecordingAPI.unsubscribeToRecordingUploadChannel();
  }
}

interface State {
  readonly list: readonly EpisodeUpload[];
  readonly arrived: number;
}

/**
 * Sends the sound of episodes, one after the other. It goes on wherever people go meanwhile, and what got stuck can be
 * sent again while the page is open.
 */
class Uploads extends Store<State> {
  protected override handlers = this.handle({
    ACCOUNT_SIGN_OUT: (state) => {
      state.list = [];
    },
  });
  /** One at a time: `RecordingStore` tells how far that is. */
  readonly #line = new UploadLine(1);
  /** Uploads that a dialog tells of. */
  readonly #watched = new Set<number>();
  #last = 0;

  find = (key: number) => this.state.list.find((upload) => upload.key === key);
  of = (episodeId: number) => this.state.list.filter((upload) => upload.episodeId === episodeId);
  /** How many are done: lists of episodes that saw another number are old. */
  countArrived = () => this.state.arrived;

  /** Gives back by what it is found. */
  begin(wish: Wish): number {
    this.#last += 1;
    this.#put({ ...wish, key: this.#last, total: wish.files.length, state: 'waiting' });
    void this.#send(this.#last);
    return this.#last;
  }
  again(key: number): void {
    const upload = this.find(key);
    if (upload?.state !== 'failed') return;
    this.#put({ ...upload, state: 'waiting', fault: undefined });
    void this.#send(key);
  }
  /** What waits isn't sent, and nobody hears what becomes of one that is on its way. */
  forget(...keys: readonly number[]): void {
    this.#become({ list: this.state.list.filter(({ key }) => !keys.includes(key)) });
  }
  /** Until the function that it gives is called, somebody else tells what becomes of it. */
  watch(key: number): () => void {
    this.#watched.add(key);
    return () => void this.#watched.delete(key);
  }

  #send(key: number): Promise<void> {
    return this.#line.take(async () => {
      const waiting = this.find(key);
      if (!waiting) return;
      this.#put({ ...waiting, state: 'sending' });
      const rest = await send(waiting);
      const upload = this.find(key);
      if (!upload) return;
      if (rest.files.length || rest.deleted.length) {
        const failed: EpisodeUpload = { ...upload, ...rest, state: 'failed' };
        this.#put(failed);
        if (!this.#watched.has(key)) this.#tellFailure(failed);
        return;
      }
      Toasts.success(<Text id={upload.total ? 'upload_recordings_modal.success' : 'edit_episode.success'} />);
      this.#become({ arrived: this.state.arrived + 1 });
      this.forget(key);
    });
  }

  #tellFailure(upload: EpisodeUpload): void {
    Toasts.error(
      <>
        <UploadFault upload={upload} />{' '}
        <Link onClick={() => this.again(upload.key)}>
          <Text id="buttons.retry" />
        </Link>
      </>,
    );
  }

  #put(upload: EpisodeUpload): void {
    const { list } = this.state;
    this.#become({
      list: this.find(upload.key)
        ? list.map((one) => (one.key === upload.key ? upload : one))
        : [...list, upload],
    });
  }
  #become(changes: Partial<State>): void {
    this.state = { ...this.state, ...changes };
    this.emit('CHANGE');
  }
}
export const EpisodeUploads = new Uploads({ list: [], arrived: 0 });

export const namesOf = ({ files }: Pick<EpisodeUpload, 'files'>) => files.map(({ name }) => name).join(', ');

/** Why an upload got stuck, or what is missing. */
export function UploadFault({ upload }: { upload: EpisodeUpload }) {
  const { files, total, fault } = upload;
  if (fault) return <Text id={errorText(fault)} />;
  return (
    <Text
      id="upload_recordings_modal.failed"
      values={{ failedCount: files.length, totalFiles: total, filesNotUploaded: namesOf(upload) }}
    />
  );
}
