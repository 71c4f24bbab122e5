/*
 * Makes an episode and the past meeting behind it under one id, by which recordings find both. The
 * two are put in one transaction, so that neither is kept without the other.
 */
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { newMeeting } from '../../calls/meetings/Meeting';
import { findAccount } from '../../people/accounts/rights';
import type { Episode, Show } from './Show';

/** A new episode, with the meeting behind it that its recordings belong to. */
export function addEpisode(
  service: Service,
  show: Show,
  fields: Pick<Episode, 'subject' | 'agenda' | 'start_time' | 'end_time'> & Partial<Episode>,
): Episode {
  const { data, tables, newId } = service;
  const id = newId();
  const { subject, agenda, start_time, end_time } = fields;
  const host = findAccount(data, show.account_id);
  // Without its host's account, a show is answered as if it didn't exist.
  if (!host) throw new Refusal(404, 'The show that you requested does not exist.');
  // no code of digits leads there
  const access_code = `episode-${id}`;
  const times = { start_time, end_time, started_at: start_time, ended_at: end_time };
  return service.transaction(() => {
    const meeting = newMeeting(host, { id, subject, agenda, access_code, ...times });
    tables.pastMeetings.put({ id, access_code, meeting });
    // The order matters: `fields` may replace the defaults above it, but not the id, show and type
    // below it.
    return tables.episodes.put({
      live_event_id: null,
      ignore_recording_ids: [],
      sound: null,
      sound_bytes: 0,
      sound_seconds: 0,
      ...fields,
      id,
      show_id: show.id,
      episode_type: 'podcast',
    });
  });
}
