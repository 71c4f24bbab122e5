import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { useHost } from '@/meeting/access/useHost';
import { ConferenceCall, ConferenceCallActions } from '@/meeting/state';
import { NotOpenDoor } from './NotOpenDoor';

const LOOK_AGAIN_MS = 10_000;

type Props = {
  /** The hosts of a webinar are getting ready. */
  isPausedWebinar: boolean;
};

/** Waits with whoever is early, and opens the meeting by itself. */
export function MeetingNotOpenPage({ isPausedWebinar }: Props) {
  const host = useHost();
  const [subject, start] = useStore(ConferenceCall, () => [
    ConferenceCall.get('subject'),
    ConferenceCall.get('start_time'),
  ]);
  useEffect(() => {
    const timer = setInterval(() => ConferenceCallActions.reload(), LOOK_AGAIN_MS);
    return () => clearInterval(timer);
  }, []);
  return <NotOpenDoor {...{ subject, start, host, isPausedWebinar }} />;
}
