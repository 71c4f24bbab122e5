import { useEffect, useState } from 'react';
import { useLocation, useParams } from 'react-router';
import { Paths, StreamingTarget } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { isRefusal } from '@/core/requests';
import { ConferenceCall, ConferenceCallActions } from '@/meeting/state';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { LiveStreamView } from './LiveStreamView';

/** How often a waiting viewer's page asks how things stand, whatever became of its connection. */
const LOOK_MS = 10_000;
/** How long the end may take to reach the viewers, who are some seconds behind. */
const ENDING_MS = 25_000;

/** The stream of a meeting, or a webinar, for those who only watch. */
export function LiveStreamPage() {
  const { pin = '' } = useParams();
  const { pathname, search } = useLocation();
  const prefersRoom = new URLSearchParams(search).get('view') === 'room';
  const [isGone, setGone] = useState(false);
  const [url, setUrl] = useState<string | null>(null);
  const isLoaded = useStore(ConferenceCall, ConferenceCall.isLoaded);
  const [urls, token, isKicked, isBlocked, id, isWebinar] = useStore(ConferenceCall, () => {
    if (!ConferenceCall.isLoaded()) return [];
    const { is_kicked, is_blocked, is_webinar } = ConferenceCall.get();
    return [
      ConferenceCall.isStreaming(true) ? ConferenceCall.getStreamUrlMap() : undefined,
      ConferenceCall.getParticipantToken(),
      is_kicked === true,
      is_blocked === true,
      ConferenceCall.get('id'),
      is_webinar === true,
    ];
  });
  useStore(ConferenceCall, null, {
    event: 'RECEIVE_CONFERENCE_CALL_ERROR',
    onEvent: (error) => setGone((before) => before || isRefusal(error) || !ConferenceCall.isLoaded()),
  });
  useStore(ConferenceCall, null, { event: 'RECEIVE_CONFERENCE_CALL', onEvent: () => setGone(false) });

  useEffect(() => {
    setUrl(null);
    setGone(false);
    void ConferenceCallActions.getLivestreamById(pin);
  }, [pin]);
  // Behind one address one meeting follows another: each has its own news.
  useEffect(() => {
    if (id === undefined) return undefined;
    const parameters = { pin, livestream: true };
    ConferenceCallActions.subscribe(parameters);
    return () => ConferenceCallActions.unsubscribe(parameters);
  }, [pin, id]);

  const next = urls && (prefersRoom ? undefined : urls[StreamingTarget.ORVIK_BROADCAST]);
  const address = next ?? urls?.[StreamingTarget.ORVIK];
  useEffect(() => {
    if (address) {
      setUrl(address);
      return undefined;
    }
    // Whoever was cut off meanwhile never sees the last picture.
    const timer = setTimeout(() => setUrl(null), ENDING_MS);
    return () => clearTimeout(timer);
  }, [address]);

  const waits = url === null && !isKicked && !isBlocked;
  useEffect(() => {
    if (!waits) return undefined;
    const timer = setInterval(() => void ConferenceCallActions.getLivestreamById(pin), LOOK_MS);
    return () => clearInterval(timer);
  }, [waits, pin]);

  if (!isLoaded && !isGone) return <LoadingScreen />;
  return (
    <LiveStreamView
      url={url}
      participantToken={token}
      isKicked={isKicked}
      isBlocked={isBlocked}
      isGone={isGone}
      webinarViewer={pathname.startsWith(Paths.WEBINAR_VIEWER) && isWebinar === true && !isGone}
      onStreamEnded={() => setUrl(null)}
    />
  );
}
