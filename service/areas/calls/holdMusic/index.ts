/*
 * Keeps the playlists that people hear while they wait, both the built-in ones and those with an
 * account's uploads. Meeting documents get the music of the organizer's playlist through
 * `moreMeetingFields`. An upload creates the account's own playlist when there is none yet, and
 * removing the last piece drops it again. Playlists live in `data`, the sound itself in `files`,
 * so changes have to keep the two in step.
 */
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { validateMusicName } from '../../../../src/dashboard/settings/hold-music/validateMusic';
import { defineArea } from '../../../ground/area';
import { formParts } from '../../../ground/formParts';
import { Refusal } from '../../../ground/Refusal';
import { soundEnding } from '../../../ground/soundEnding';
import { refusalIn } from '../../../refusals';
import { pushAccount } from '../../people/accounts/accountChannel';
import { accountEnds } from '../../people/accounts/accountEnds';
import { playlistDocument, playlistOf, playlistsFor } from '../../people/accounts/playlists';
import { findAccount, signedIn } from '../../people/accounts/rights';
import { mayHave, notInPlan } from '../../people/features';
import { moreMeetingFields } from '../meetings/meetingDocument';

const MOST_FILES = 20;

const morning = { id: 1, filename: 'Morning light', key: '/sounds/hold_music/morning_light.mp3' };
const harbour = { id: 2, filename: 'Quiet harbour', key: '/sounds/hold_music/quiet_harbour.mp3' };

// The organizer's choice counts for everybody in the meeting. A silent playlist gives a name and
// no addresses; without a playlist the name is left out altogether.
moreMeetingFields.add(({ data, files }, { organizer_id }) => {
  const playlist = playlistOf(data, findAccount(data, organizer_id));
  return {
    hold_music_urls: playlist ? playlistDocument({ files }, playlist).files.map(({ url }) => url) : [],
    ...(playlist && { hold_music_playlist_name: playlist.name }),
  };
});

export default defineArea({
  name: 'holdMusic',
  // With `account_id` null these belong to nobody, so neither the upload nor the delete route ever
  // takes them for an account's own.
  seed: () => [
    { id: 1, name: 'Quiet mornings', free: true, account_id: null, files: [morning, harbour] },
    { id: 2, name: 'By the water', free: false, account_id: null, files: [harbour] },
    { id: 3, name: 'Silence', free: true, account_id: null, files: [] },
  ],
  start(service) {
    const { http, data, newId, files } = service;
    accountEnds.of(service).add(({ id }) => {
      const own = data.holdMusic.filter(({ account_id }) => account_id === id);
      // Not awaited: a file that can't be deleted is logged and doesn't hold up the end of the
      // account.
      for (const { key } of own.flatMap((playlist) => playlist.files)) files.delete(key).catch(console.error);
      data.holdMusic = data.holdMusic.filter((playlist) => !own.includes(playlist));
    });

    http.get('/hold_music_playlists', ({ session }) =>
      playlistsFor(data, signedIn(data, session)).map((playlist) => playlistDocument(service, playlist)),
    );

    /** Answers with the playlist that holds the account's own music. */
    http.post('/hold_music_playlists/files', async (request) => {
      const account = signedIn(data, request.session);
      // Comes before the body is read, so an account without the feature is turned away before its
      // file is loaded.
      if (!mayHave(service, account, FeatureType.UPLOAD_HOLD_MUSIC)) throw notInPlan();
      let name = '';
      let bytes: Buffer | undefined;
      // The parts may come in any order. If one is repeated, the last counts.
      for await (const part of formParts(request))
        if (part.type === 'file') bytes = await part.toBuffer();
        else if (part.fieldname === 'name') name = String(part.value).trim();
      // The bytes decide, not the file's name or the type that the browser claims. A web page sent
      // as `audio/mpeg` is refused.
      const ending = bytes && soundEnding(bytes);
      if (!bytes || !ending) throw new Refusal(422, 'Only MP3 and WAV files are supported.');
      if (validateMusicName(name))
        throw new Refusal(422, 'The music needs a name without special characters.');

      let own = data.holdMusic.find(({ account_id }) => account_id === account.id);
      // Nineteen pieces leave room for one more, twenty don't. An account without a playlist
      // counts as having none.
      if ((own?.files.length ?? 0) >= MOST_FILES)
        throw new Refusal(422, `There is room for ${MOST_FILES} pieces of your own.`);
      const key = files.newKey(`music${ending}`);
      // Written before the playlist mentions it, so a failed write leaves no entry without a file.
      await files.write(key, bytes);
      if (!own) {
        // The title is put into the account's language once, and stored that way.
        const title = refusalIn(data, account.language, 'My music');
        own = { id: newId(), name: title, free: true, account_id: account.id, files: [] };
        data.holdMusic.push(own);
      }
      own.files.push({ id: newId(), filename: name, key });
      service.save();
      return playlistDocument(service, own);
    });

    /** A playlist goes with its last piece: an empty one would play silence. */
    http.delete<{ Params: { id: string } }>(
      '/hold_music_playlists/files/:id',
      async ({ session, params }) => {
        const account = signedIn(data, session);
        const own = data.holdMusic.find(({ account_id }) => account_id === account.id);
        // Only the account's own pieces are searched, so somebody else's gets the same 404 as one
        // that never existed. Ids are numbers and the path gives text, hence `String`.
        const file = own?.files.find(({ id }) => String(id) === params.id);
        if (!own || !file) throw new Refusal(404, 'This music is gone.');
        own.files = own.files.filter((one) => one !== file);
        if (own.files.length === 0) data.holdMusic = data.holdMusic.filter((one) => one !== own);
        service.save();
        pushAccount(service, account);
        // Comes last, when no playlist names the file any more.
        await files.delete(file.key);
        return {};
      },
    );
  },
});
