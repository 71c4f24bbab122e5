/*
 * Fetches one part of an import, a cover or an episode's sound, and records how it went in that
 * part's row. A part that arrives loses its row, and one that fails gets a reason, which takes it
 * out of the waiting ones. The loop that calls this relies on it to move forward. Sounds are
 * streamed into the file store and examined there, while covers are read into memory first.
 */
import { Refusal } from '../../../../ground/Refusal';
import { type Bounds, readOutside } from '../../../../ground/readOutside';
import type { Service } from '../../../../ground/service';
import { checkRoom } from '../../../files/storage/room';
import type { Account } from '../../../people/accounts/Account';
import { keepPicture, removePicture } from '../../../people/accounts/pictures';
import { findAccount } from '../../../people/accounts/rights';
import { shareOf } from '../../../people/accounts/shareOf';
import { release } from '../../recordings/publish';
import { addRecording } from '../../recordings/recordings';
import { MOST_BYTES } from '../../recordings/serveRecordings';
import { soundTools, soundType } from '../../recordings/soundType';
import { addEpisode } from '../addEpisode';
import { LONGEST_COVER } from '../changeShow';
import type { FeedPart } from './FeedImport';

const COVER = { most: 10 * 1024 ** 2, seconds: 60 };
/** An hour of sound over a slow line. */
const SOUND = { most: MOST_BYTES, seconds: 1800 };

/**
 * Holds everything in memory, so it suits feeds and covers, whose bounds are small. Sounds go
 * through `files.bring` instead.
 */
export async function readWhole(address: string, bounds: Bounds): Promise<Buffer> {
  const chunks: Buffer[] = [];
  for await (const chunk of readOutside(address, bounds)) chunks.push(chunk);
  return Buffer.concat(chunks);
}

/** Fetches the parts of a podcast, its cover or an episode, and notes why one didn't come. The signal ends it. */
export function partFetcher(service: Service, signal: AbortSignal) {
  const { data, tables, files } = service;

  async function fetchCover(account: Account, { show_id, address }: FeedPart): Promise<void> {
    const bytes = await readWhole(address, { ...COVER, signal });
    const picture = await keepPicture(service, shareOf(account.id), bytes, {
      longest: LONGEST_COVER,
    });
    if (!picture) throw new Refusal(422, 'This type of file is not supported');
    // The show may have been deleted while its cover came. The picture just kept would then belong
    // to nothing, so it is removed.
    if (!tables.shows.change(show_id, { picture })) await removePicture(service, picture);
  }

  async function fetchEpisode(account: Account, part: FeedPart, episode: NonNullable<FeedPart['episode']>) {
    // Asked before the download to spare a transfer that has no room anyway, and again below once
    // the real size is known.
    checkRoom(service, account);
    const chunks = readOutside(part.address, { ...SOUND, signal });
    const { key, type, seconds } = await files.bring(chunks, async (path) => {
      // Judged by the file that came and not by its address: a sign-in page served under a name
      // ending in `.mp3` is refused here.
      const type = await soundType(path);
      if (!type) throw new Refusal(422, 'This file is neither an MP3 nor an M4A.');
      const seconds = await soundTools(service)(shareOf(account.id), 'soundLength', path, type).catch(
        () => undefined,
      );
      return { type, seconds, ending: type === 'audio/mp4' ? '.m4a' : '.mp3' };
    });
    try {
      const size = files.size(key) ?? 0;
      checkRoom(service, account, size);
      // The part's row goes in the same transaction that adds the episode. If the service stopped
      // between the two, the next start would import the episode a second time.
      service.transaction(() => {
        const show = tables.shows.get(part.show_id);
        // deleted while its sound came
        if (!show) throw new Refusal(404, 'The show that you requested does not exist.');
        const { start_time } = episode;
        // A start at 11:00:00 and 90 seconds of sound give an end at 11:01:30. Where the length
        // couldn't be measured, the end equals the start.
        const end_time = new Date(Date.parse(start_time) + (seconds ?? 0) * 1000).toISOString();
        const { id } = addEpisode(service, show, { ...episode, end_time });
        const recording = addRecording(service, {
          conference_call_id: id,
          owner_id: account.id,
          organization_id: account.organization_id,
          kind: 'audio',
          mimetype: type,
          storage_key: key,
          start_time,
          publishing_state: 'processing',
        });
        release(service, recording.id, { size, end_time });
        tables.feedParts.remove({ id: part.id });
      });
    } catch (error) {
      // Without an episode nothing refers to the stored file, so it goes before the error is
      // passed on to be noted.
      await files.delete(key);
      throw error;
    }
  }

  return async (part: FeedPart): Promise<void> => {
    const account = findAccount(data, tables.shows.get(part.show_id)?.account_id);
    // With the show or its account gone, none of its parts is wanted any more. Dropping them all
    // lets the loop end.
    if (!account) return void tables.feedParts.remove({ show_id: part.show_id });
    try {
      await (part.episode ? fetchEpisode(account, part, part.episode) : fetchCover(account, part));
      // An episode has removed its row by now. This is for the cover.
      tables.feedParts.remove({ id: part.id });
    } catch (error) {
      // what the service's own end has cut off comes when it is there again
      if (signal.aborted) return;
      // Only a refusal's words are meant for the host. Other errors go to the log and show up as a
      // general sentence.
      if (!(error instanceof Refusal)) console.error('A part of a podcast could not be imported:', error);
      const reason = error instanceof Refusal ? error.message : 'Something went wrong';
      tables.feedParts.change(part.id, { reason });
    }
  };
}
