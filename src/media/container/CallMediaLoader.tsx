import { type ReactNode, useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { PageVisibilityWatcher } from '@/ui/layout/PageVisibilityWatcher';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text/Text';
import { conferencingLibrary } from '../conferencing';
import { MediaConfigActions } from '../engine/MediaConfigActions';
import { Video } from '../engine/Video';
import { VideoActions } from '../engine/VideoActions';
import { Phone } from '../phone/Phone';
import { VideoStore } from '../players/VideoStore';
import { stayAwake, useAwake } from './useAwake';

const LONG_WAIT_MS = 1_500;
/** Often enough that one or two may fail. */
const RENEWAL_MS = 6 * 60 * 60_000;

interface Props {
  /** The conference's choice of media servers: another choice has another configuration. */
  readonly useOrviknet: unknown;
  readonly isVideoRecorder: boolean;
  /** Nothing until the meeting knows it. */
  readonly conferenceParticipantId: number | undefined;
  readonly children?: ReactNode;
}

const hidePicture = () => void VideoActions.pauseCamera();
const showPicture = () => {
  void VideoActions.resumeCamera();
  stayAwake();
};

/** Shows the meeting once it is known how its media are reached, and ends them with it. */
export function CallMediaLoader({ useOrviknet, isVideoRecorder, conferenceParticipantId, children }: Props) {
  const [loaded, setLoaded] = useState(false);
  const [longWait, setLongWait] = useState(false);
  useAwake();
  useEffect(() => () => void VideoActions.stop(), []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another choice of servers is asked for anew
  useEffect(() => {
    if (conferenceParticipantId !== undefined)
      void MediaConfigActions.fetchConfig({ conferenceParticipantId, isVideoRecorder });
  }, [conferenceParticipantId, useOrviknet]);
  useEffect(() => {
    const renewals = setInterval(() => void MediaConfigActions.renewToken(), RENEWAL_MS);
    return () => clearInterval(renewals);
  }, []);
  useEffect(() => {
    const timer = setTimeout(() => setLongWait(true), LONG_WAIT_MS);
    return () => clearTimeout(timer);
  }, []);

  useStore(Phone, null, {
    event: 'RECEIVE_PHONE_CONFIG',
    onEvent: () => {
      MediaConfigActions.phoneConnected();
      if (conferencingLibrary()) {
        VideoStore.setConfig(Phone.getVideoConfig());
        // the viewer still chooses how to come in: that is the time to connect
        Video.prepare(Phone.getVideoConfig());
      }
      setLoaded(true);
    },
  });

  if (!loaded)
    return (
      <Loading
        centered
        invert={Platform.queryDarkScheme()?.matches}
        text={longWait && <Text id="joining_call.region_test" />}
      />
    );
  return (
    <>
      {children}
      {Platform.isMobileOrTablet() && (
        <PageVisibilityWatcher onHidden={hidePicture} onVisible={showPicture} />
      )}
    </>
  );
}
