/*
 * Shows a live stream with its chat sidebar, or OfflinePage when there is no address or the viewer
 * was removed. The address query, the participant token and the webinar flag together decide the
 * chat mode, and this one value steers the feeds, the header, the sidebar and the modal host. The
 * player reports its autoplay state here; the overlay receives it and acts on the player through a
 * ref.
 */
import { useEffect, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { ConferenceChatSubscription } from '@/chat';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { LiveStreamStore } from '@/meeting/live-stream/LiveStreamStore';
import { PollNews } from '@/meeting/polls/live';
import { CallSidebar } from '@/meeting/sidebar';
import { ConferenceCall } from '@/meeting/state';
import { ModalHost } from '@/ui/modal';
import { OfflinePage } from './OfflinePage';
import { AutoplayOverlay } from './player/AutoplayOverlay';
import { HLSPlayer, type PlayerHandle } from './player/HLSPlayer';
import type { AutoplayState } from './player/StreamPlayback';
import { type ChatChoice, useViewerFeeds } from './useViewerFeeds';
import { ViewerHeader } from './ViewerHeader';
import '@/ui/frames/room.css';
import './live-stream.css';

type Props = {
  /** The stream's address; null while there is none. */
  url: string | null;
  participantToken: string | undefined;
  onStreamEnded: () => void;
  isKicked?: boolean;
  isBlocked?: boolean;
  /** The service knows no such meeting, or not any more. */
  isGone?: boolean;
  webinarViewer?: boolean;
};

/** Whoever has a stream's plain link wasn't in the meeting, and reads along only where the address asks for it. */
function chatChoice(asked: string | null): ChatChoice {
  // A missing, empty or 'false' parameter gives 'none'; any other value besides 'intercept', such
  // as 'true', gives 'open'.
  if (!asked || asked === 'false') return 'none';
  return asked === 'intercept' ? 'intercept' : 'open';
}

/** A stream with what people do beside it; without one, the reason. */
export function LiveStreamView({
  url,
  participantToken,
  onStreamEnded,
  isKicked = false,
  isBlocked = false,
  isGone = false,
  webinarViewer = false,
}: Props) {
  const query = new URLSearchParams(useLocation().search);
  const player = useRef<PlayerHandle>(null);
  const [hasEnded, setEnded] = useState(false);
  const [autoplayState, setAutoplayState] = useState<AutoplayState>();
  const [volume, setVolume] = useState(1);
  useStore(LiveStreamStore, null, { event: 'LIVE_STREAM_VOLUME_CHANGE', onEvent: setVolume });
  // Empty until the call is loaded, which leaves both values undefined.
  const [conferenceId, options] = useStore(ConferenceCall, () =>
    ConferenceCall.isLoaded() ? [ConferenceCall.get('id'), ConferenceCall.get('webinar_options')] : [],
  );

  useEffect(() => {
    if (!Platform.isSdkEnabled()) return;
    void import('@/sdk/Livestream').then(({ enable }) => enable(null, true));
  }, []);
  useEffect(() => {
    setAutoplayState(undefined);
    // The cleanup for the old address runs before this effect's next pass. From a stream to null,
    // hasEnded therefore stays true and OfflinePage can say so; from one stream to another it is
    // set back to false; with no stream so far it is still false.
    if (!url) return undefined;
    setEnded(false);
    return () => setEnded(true);
  }, [url]);

  const isRemoved = isKicked || isBlocked;
  const isShown = url !== null && !isRemoved;
  const asked = chatChoice(query.get('chat'));
  // Without a token there is no chat, whatever the address asks. A webinar viewer is offered it
  // even with chat=false; only 'intercept' overrides that.
  const chat: ChatChoice = !participantToken
    ? 'none'
    : webinarViewer && asked !== 'intercept'
      ? 'offered'
      : asked;
  // Has to stand above the early return, since React needs the same hooks on every render; isShown
  // tells it whether the stream is on screen.
  useViewerFeeds({ participantToken, conferenceId, isShown, isWebinar: webinarViewer, chat });

  if (!isShown)
    return (
      <OfflinePage isWebinar={webinarViewer} hasEnded={hasEnded} isRemoved={isRemoved} isGone={isGone} />
    );
  const hidesControls = Boolean(query.get('hideControls')) || webinarViewer;
  const hasChat = chat !== 'none';
  // A page around it gets the stream alone, unless it says more.
  const isAlone = asked === 'none' && (query.get('chat') === 'false' || Platform.isSdkEnabled());
  return (
    <div className="room live-stream">
      {hasChat && <ConferenceChatSubscription participantToken={participantToken} />}
      {hasChat && <PollNews />}
      {(!isAlone || webinarViewer) && <ViewerHeader isWebinar={webinarViewer} hasChat={hasChat} />}
      <main className="room__stage call-main live-stream__stage">
        <HLSPlayer
          key={url}
          ref={player}
          url={url}
          autoplay
          usePool
          hideControls={hidesControls}
          volume={volume}
          onAutoplayResolved={setAutoplayState}
          videoProps={{ onEnded: onStreamEnded }}
        />
        <AutoplayOverlay
          autoplayState={autoplayState}
          unmutePlayer={() => {
            // Setting the state here passes 'playing' on to the overlay without waiting for the
            // player to report it.
            player.current?.unmutePlayer();
            setAutoplayState('playing');
          }}
          unpausePlayer={() => {
            player.current?.unpausePlayer();
            setAutoplayState('playing');
          }}
        />
      </main>
      {hasChat && (
        <CallSidebar
          isLiveStream
          canClose
          interceptChat={chat === 'intercept'}
          isWebinarViewer={webinarViewer}
          showAttendeeList={options?.show_attendee_list === true}
        />
      )}
      {hasChat && <ModalHost />}
    </div>
  );
}
