/*
 * Prepares joining with several cameras: it waits for the list of places and the list of devices,
 * matches the two, and lets the viewer adjust the result. Until the match is made there is only a
 * loading sign. The match happens once, either when both lists are there and the cameras have
 * names, or when patience runs out, with whatever is known by then. Too few cameras are reported
 * through `autoDisableComposite`. On joining, the cameras are handed over separately from the join
 * choice.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import {
  AudioInputStore,
  type CameraDevice,
  MediaActions,
  MediaDeviceActions,
  MediaDevices,
  matchCameras,
  VideoInputStore,
  VideoSourceStore,
} from '@/media';
import {
  AudioLevel,
  DeviceErrorAlert,
  type MediaPreviews,
  MicrophoneSelect,
  SelectVideoSources,
  SpeakerSelect,
} from '@/media/screens';
import { ConferenceCall } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { Toggle } from '@/ui/form/Toggle';
import { Page } from '@/ui/frames/Page';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import '@/ui/frames/join.css';
import type { OnJoinChoice } from '../JoinChoice';
import { NetworkWarning } from '../NetworkWarning';
import { useConnection } from '../useConnection';

/** With fewer cameras than this one is enough. */
const SEVERAL = 3;
/** How long the list of places and the names of the cameras are waited for. */
const PATIENCE_MS = 4_000;

const hasAll = () => VideoSourceStore.isLoaded() && VideoInputStore.isInitialized();

/** The browser names the cameras once one of them has been open. */
async function learnNames(): Promise<void> {
  if (VideoInputStore.hasNames()) return;
  // A refused or missing camera isn't an error here: the list is updated without a stream, and the
  // matching goes on with what it has.
  const stream = await MediaDevices.getVideoPreview().catch(() => undefined);
  await MediaDevices.updateDeviceList(stream);
  // Stopped after the update, since a browser may give the names only while a camera is open.
  // Without this the camera would stay on.
  for (const track of stream?.getTracks() ?? []) track.stop();
}

type Props = MediaPreviews & {
  /**
   * Always called with the camera off, since the cameras of this page go another way.
   */
  onClick: OnJoinChoice;
  /** Called when there are too few cameras for this page. Nothing when the viewer has chosen it. */
  autoDisableComposite?: () => void;
  onSingleCamera: () => void;
};

/** The last look before the meeting, in a room with several cameras. */
export function VideoSourceJoinModal({ onClick, autoDisableComposite, onSingleCamera, ...previews }: Props) {
  const { isConnected, isLate } = useConnection();
  const subject = useStore(ConferenceCall, () => ConferenceCall.get('subject'));
  const joinWithMic = useStore(AudioInputStore, AudioInputStore.joinWithMic);
  const isReady = useStore(VideoSourceStore, VideoSourceStore.isLoaded);
  const isListed = useStore(VideoInputStore, VideoInputStore.isInitialized);
  // Undefined until the match is made, which is not the same as an empty list: that one ends the
  // loading too.
  const [cameras, setCameras] = useState<readonly CameraDevice[]>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, as soon as both are there
  useEffect(() => {
    // A list that changes later must not overwrite what the viewer has arranged.
    if (cameras) return undefined;
    let isWanted = true;
    const match = () => {
      if (!isWanted) return;
      // The names and the timer both lead here, and the first one wins. The flag also stops names
      // that arrive after the cleanup, which can't be cancelled like the timer.
      isWanted = false;
      const found = matchCameras(VideoSourceStore.all(), VideoInputStore.getAll());
      setCameras(found);
      // Two cameras are reported as too few, three are not. Where no callback was given, the page
      // stays with the few it found.
      if (found.length < SEVERAL) autoDisableComposite?.();
    };
    // With one list still missing nothing starts here: the effect runs again when `isReady` or
    // `isListed` changes. The timer starts anew with it, so the patience counts from the last of
    // these changes.
    if (hasAll()) void learnNames().then(match);
    const timer = setTimeout(match, PATIENCE_MS);
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [isReady, isListed]);

  if (!cameras) return <Loading centered />;
  const join = () => {
    MediaDeviceActions.saveDevices();
    // Takes the cameras as the viewer left them, since the select writes into the same state. They
    // are set before `onClick`, so that they are known when the join begins.
    MediaActions.setCameraDevices(cameras);
    // the cameras come as one picture, once the viewer is in
    onClick({ connectAudio: true, joinWithCamera: false });
  };
  return (
    <Page className="join">
      <h1 className="poster page__wide fs-exclude">{subject}</h1>
      <div className="page__wide">
        <NetworkWarning isLate={isLate} />
        <DeviceErrorAlert {...previews} />
      </div>
      <section>
        <h2 className="strong">
          <Text id="video_source_join_modal.video_heading" />
        </h2>
        <SelectVideoSources cameraDevices={cameras} setCameraDevices={setCameras} />
      </section>
      <div className="join__form">
        <div className="stack">
          <h2 className="strong">
            <Text id="video_source_join_modal.audio_heading" />
          </h2>
          <div className="stack stack--tight">
            <MicrophoneSelect />
            <AudioLevel audioStream={previews.audioStream} />
          </div>
          <Toggle checked={joinWithMic} onChange={() => MediaDeviceActions.setJoinWithMic(!joinWithMic)}>
            <Text
              id={joinWithMic ? 'video_preview.microphone_enabled' : 'video_preview.microphone_disabled'}
            />
          </Toggle>
          <SpeakerSelect useSystemDefault={!Platform.supportsAudioOutputAPI()} />
        </div>
        <Button id="join_button" look="accent" size="large" block disabled={!isConnected} onClick={join}>
          <Text id="join_settings.join_button" />
        </Button>
        <Button look="tertiary" block onClick={onSingleCamera}>
          <Text id="aria-label.disable-composite" />
        </Button>
      </div>
    </Page>
  );
}
