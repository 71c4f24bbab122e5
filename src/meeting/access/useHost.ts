import { useStore } from '@/core/dispatcher';
import { ConferenceCall } from '@/meeting/state';

/** Whose meeting it is, for those who stand at its door. */
export function useHost() {
  const [name, picture] = useStore(ConferenceCall, () => [
    ConferenceCall.get('organizer'),
    ConferenceCall.get('organizer_picture_url'),
  ]);
  return name ? { name, picture } : undefined;
}
