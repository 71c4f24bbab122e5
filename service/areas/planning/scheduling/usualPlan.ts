import type { Account } from '../../people/accounts/Account';
import type { Plan } from './Series';

/** What holds for a meeting that nobody planned in detail. */
export const usualPlan = (account: Account, uid: number, more: Partial<Plan> = {}): Plan => ({
  time_zone: account.person.time_zone,
  auto_record: false,
  auto_stream: false,
  auto_transcribe: false,
  auto_record_type: 'audio',
  polls: [],
  registration_questions: [],
  webinar_options: {},
  skip_dialin_number: false,
  broadcast_stream_url: null,
  show_id: null,
  publish_as_podcast: false,
  pormiel_studio: false,
  own_room: false,
  uid: `${uid}@velmora`,
  sequence: 0,
  ...more,
});
