import { type CSSProperties, useEffect, useRef, useState } from 'react';
import { VideoType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { MediaActions, MediaStreamStore } from '@/media';
import { AudioSpectrum } from '@/media/screens';
import { ConferenceCall } from '@/meeting/state';
import { AnnotationLayer, useAnnotationMedium, WhiteboardStore } from '@/meeting/whiteboard';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import './documents.css';

/** What hasn't come by then comes too late, over a slow line say. */
const PATIENCE_MS = 20_000;

function giveUp(why: MessageId): void {
  MediaActions.closePresentMediaControls();
  Toasts.error(<Text id={why} />, { toastId: 'media-file-failed' });
}

/** Sends what the element plays to all, until it leaves the page. It begins when they get it: nobody misses the start. */
function useSharing(isSharing: boolean) {
  const begun = useRef(false);
  const media = useRef<HTMLMediaElement>(null);
  useEffect(() => {
    // where the browser wants a press first, the player has a button for it
    if (isSharing) media.current?.play().catch(() => undefined);
  }, [isSharing]);
  useEffect(() => {
    const patience = setTimeout(() => !begun.current && giveUp('docshare.generic_error'), PATIENCE_MS);
    return () => {
      clearTimeout(patience);
      // whoever has ended it otherwise has told the store
      if (begun.current && MediaStreamStore.getMediaShareStream()) MediaActions.stopScreenSharing();
    };
  }, []);
  return (mediaElement: HTMLMediaElement) => {
    if (begun.current) return;
    begun.current = true;
    media.current = mediaElement;
    MediaActions.startMediaSharing({ mediaElement });
  };
}

function Player() {
  const say = useMessage();
  const file = useStore(MediaStreamStore, MediaStreamStore.getMediaFileBeingPresented);
  const stream = useStore(MediaStreamStore, MediaStreamStore.getMediaShareStream);
  const isSharing = useStore(MediaStreamStore, MediaStreamStore.isScreenSharing);
  const board = useStore(WhiteboardStore, () =>
    WhiteboardStore.getVideoWhiteboardId(VideoType.DESKTOP, ConferenceCall.getParticipantId() ?? 0),
  );
  const begin = useSharing(isSharing);
  const [size, setSize] = useState<{ width: number; height: number }>();
  // the service gives out new addresses every day: what plays keeps its own
  const [source] = useState(file?.download_link && RequestHelper.prefixApiUrl(file.download_link));
  const isSound = file?.isAudioFile === true;
  useAnnotationMedium(isSound ? undefined : 'screenshare');
  const filename = file?.filename ?? '';
  const media = {
    src: source,
    controls: true,
    crossOrigin: 'anonymous',
    'aria-label': filename,
    onError: () => giveUp('present_media_file.failed'),
  } as const;
  return (
    <figure className="media-file">
      <figcaption className="document__by">
        <Icon name={isSound ? 'file-audio' : 'file-video'} size="small" />
        <span className="document__name fs-exclude">
          <Text id="presenting.by_you" values={{ filename }} />
        </span>
        <button type="button" className="document__stop" onClick={MediaActions.closePresentMediaControls}>
          <Icon name="remove" size="small" />
          <Text id="document_controls.stop" />
        </button>
      </figcaption>
      {isSound ? (
        <div className="media-file__sound">
          <p className="title">
            <Text id="present_media_file.presenting_audio" />
          </p>
          {stream && <AudioSpectrum stream={stream} label={say('present_media_file.presenting_audio')} />}
          <audio {...media} preload="auto" onCanPlay={({ currentTarget }) => begin(currentTarget)} />
        </div>
      ) : (
        <div className="media-file__film">
          <video
            {...media}
            playsInline
            style={size?.height ? ({ '--shape': size.width / size.height } as CSSProperties) : undefined}
            onCanPlay={({ currentTarget }) => {
              setSize({ width: currentTarget.videoWidth, height: currentTarget.videoHeight });
              begin(currentTarget);
            }}
          />
          {isSharing && board && size && <AnnotationLayer id={board} canContribute {...size} />}
        </div>
      )}
    </figure>
  );
}

/** What somebody plays to all, on their own page; the others see it as they see a screen. */
export function PresentMediaFile() {
  const id = useStore(MediaStreamStore, () => MediaStreamStore.getMediaFileBeingPresented()?.id);
  return id === undefined ? null : <Player key={id} />;
}
