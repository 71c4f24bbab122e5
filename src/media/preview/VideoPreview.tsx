/*
 * Shows the viewer's own camera picture in a tile, or in its place a waiting sign or the reasons
 * why there is none, with a bar of switches below. The streams and errors come from the parent,
 * while the choices for joining and the mirroring come from the device stores. From these each
 * render works out first what is forbidden or still awaited, then the reasons, then the picture,
 * and the tile shows the reasons only when no picture came out. Nothing here opens or stops a
 * device, and which panels are open is the parent's state too.
 */
import { ConferenceMode } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { classes } from '@/ui/classes';
import { ButtonBarItem, ControlBar, ControlGroup } from '@/ui/control-bar';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';
import { Tile } from '@/ui/tile/Tile';
import { AudioInputStore } from '../devices/AudioInputStore';
import type { UserMediaErrorKey } from '../devices/userMediaErrors';
import { VideoInputStore } from '../devices/VideoInputStore';
import { AudioLevel } from '../level/AudioLevel';
import { VideoElement } from '../video/VideoElement';
import { OpeningDevices } from './OpeningDevices';
import { CameraSwitch, MicrophoneSwitch } from './PreviewControls';
import './video-preview.css';

type Props = {
  /** Who looks at themselves. */
  name?: string;
  videoStream?: MediaStream | null;
  /**
   * A key rather than the browser's exception, because it becomes the last part of a message's id.
   * The microphone's error has the same form.
   */
  videoInputError?: UserMediaErrorKey | null;
  audioStream?: MediaStream | null;
  audioInputError?: UserMediaErrorKey | null;
  /**
   * Bears only on the camera, and only as PRESENTATION_MODE. The microphone's ban comes from
   * conferenceIsMuted, and a moderator is exempt from both.
   */
  muteMode?: ConferenceMode;
  conferenceIsMuted?: boolean;
  isModerator?: boolean;
  /** Called each time the video can play. */
  onReady?: () => void;
  /** Explains in the picture's place what is wrong with a device. */
  joinUX?: boolean;
  showVideoPreviewToolbar?: boolean;
  showSettingsButton?: boolean;
  /**
   * Held by the parent: the button only reports the opposite value and looks the same until the
   * parent passes it back. The panel for backgrounds works likewise.
   */
  showSettings?: boolean;
  onShowSettingsChange?: (isShown: boolean) => void;
  showVirtualBackgroundsButton?: boolean;
  showVirtualBackgrounds?: boolean;
  onShowVirtualBackgroundsChange?: (isShown: boolean) => void;
  /**
   * Handed on to the level meter, so it matters only where the microphone's switch is drawn and
   * has a stream.
   */
  warnSystemMuted?: boolean;
  /** Why an open camera can't be shown. */
  hindrance?: MessageId;
  /** The camera is open, and shown when its background has loaded. */
  isBackgroundLoading?: boolean;
  /** The sound goes another way: there is no microphone to switch. */
  videoOnly?: boolean;
};

/**
 * What the reasons depend on, with the choices from the stores and the ban already worked out.
 */
type Situation = Pick<Props, 'videoInputError' | 'audioInputError' | 'joinUX'> & {
  joinWithMic: boolean;
  joinWithCamera: boolean;
  isCameraForbidden: boolean;
};

/** Why there is no picture. */
function reasonsOf({
  joinUX,
  videoInputError: camera,
  audioInputError: microphone,
  joinWithMic,
  joinWithCamera,
  isCameraForbidden,
}: Situation): readonly MessageId[] {
  // A camera error comes before everything else, but only where joinUX asks for explanations. A
  // microphone error alone gets no text here, since it doesn't explain a missing picture; its
  // switch tells it.
  if (joinUX && camera) {
    // One sentence for both: two times 'permission_denied' gives
    // 'video_preview.mic_and_cam.permission_denied'.
    if (camera === microphone) return [`video_preview.mic_and_cam.${camera}`];
    const reason = `video_preview.camera.${camera}` as const;
    if (microphone) return [reason, `video_preview.mic.${microphone}`];
    // The microphone has no error at this point, so all that is left to tell is whether the viewer
    // switched it off.
    return joinWithMic ? [reason] : [reason, 'video_preview.microphone_disabled'];
  }
  // Comes before the host's ban: who has switched both off reads about that choice, not about the
  // moderator.
  if (!joinWithMic && !joinWithCamera) return ['video_preview.mic_and_cam.disabled'];
  // Also the answer for a camera error without joinUX, which then reads as a camera that is off.
  return [isCameraForbidden ? 'video_preview.presentation_mode' : 'video_preview.camera_disabled'];
}

const waiting = () => <Loading centered />;

/** Shows the viewer as the others will see them, with the switches of camera and microphone. */
export function VideoPreview({
  name = '',
  videoStream,
  videoInputError,
  audioStream,
  audioInputError,
  muteMode,
  conferenceIsMuted = false,
  isModerator = false,
  onReady,
  joinUX = false,
  showVideoPreviewToolbar = false,
  showSettingsButton = false,
  showSettings = false,
  onShowSettingsChange,
  showVirtualBackgroundsButton = false,
  showVirtualBackgrounds = false,
  onShowVirtualBackgroundsChange,
  warnSystemMuted = true,
  hindrance,
  isBackgroundLoading = false,
  videoOnly = false,
}: Props) {
  const say = useMessage();
  const joinWithMic = useStore(AudioInputStore, AudioInputStore.joinWithMic);
  // Both values come from one selector, so the component follows the camera's store through a
  // single subscription.
  const [joinWithCamera, isMirrored] = useStore(VideoInputStore, () => [
    VideoInputStore.joinWithCamera(),
    VideoInputStore.getMirrorPreviewPreference(),
  ]);
  const isCameraForbidden = muteMode === ConferenceMode.PRESENTATION_MODE && !isModerator;
  // The camera is wanted, and neither a stream, an error nor a hindrance has arrived. Any one of
  // the three ends the waiting.
  const isWaiting = joinWithCamera && !videoStream && !videoInputError && !hindrance;
  // While only the background loads, the device is already open, so the bar doesn't get its
  // waiting look although the tile still waits.
  const isOpening = isWaiting && !isBackgroundLoading;
  // A stream may be there although the host forbids cameras. It is then not drawn, and the reasons
  // take its place.
  const isSeen = videoStream && !isCameraForbidden;
  const hasBar = showVideoPreviewToolbar || showSettingsButton || showVirtualBackgroundsButton;

  // A hindrance from the parent replaces all other reasons. The ids serve as React keys below, so
  // a list must not hold the same one twice; reasonsOf gives at most two, which always differ.
  const reasons = hindrance
    ? [hindrance]
    : reasonsOf({
        joinUX,
        videoInputError,
        audioInputError,
        joinWithMic,
        joinWithCamera,
        isCameraForbidden,
      });

  // Has three outcomes: the video, the waiting sign, or false, which brings up the reasons. The
  // video is muted so that viewers don't hear themselves. An undefined reason lets OpeningDevices
  // fall back to its own default, the text about the browser's question.
  const picture = isSeen ? (
    <VideoElement
      className="tile__picture"
      stream={videoStream}
      renderWhileLoading={waiting}
      isSelf
      muted
      mirrorOwnVideo={isMirrored}
      onCanPlay={onReady}
    />
  ) : (
    isWaiting && (
      <OpeningDevices centered reason={isBackgroundLoading ? 'virtual_backgrounds.loading' : undefined} />
    )
  );
  // The tile gets undefined instead of false when there is no picture, and the reasons as its
  // content. The bar doesn't depend on the picture, so a viewer whose camera is off can still
  // switch it on. The level meter sits inside the microphone's switch and appears only with an
  // audio stream; with videoOnly the whole switch is left out.
  return (
    <div className={classes('device-settings__video-preview', videoStream && 'with-video')}>
      <Tile
        alone
        name={name}
        className={classes('video-preview__tile', !name && 'video-preview__tile--nameless')}
        picture={picture || undefined}
      >
        {!picture && (
          <p className="video-preview__reasons">
            {reasons.map((reason) => (
              <span key={reason}>
                <Text id={reason} />
              </span>
            ))}
          </p>
        )}
      </Tile>
      {hasBar && (
        <ControlBar
          label={say('select_devices_modal.audio_video_tab')}
          className={classes('video-preview__bar', isOpening && 'video-preview__bar--waiting')}
        >
          <ControlGroup>
            {showVideoPreviewToolbar && (
              <>
                {!videoOnly && (
                  <MicrophoneSwitch error={audioInputError} isForbidden={conferenceIsMuted && !isModerator}>
                    {audioStream && (
                      <AudioLevel
                        audioStream={audioStream}
                        audioLevelOnly
                        warnSystemMuted={warnSystemMuted}
                      />
                    )}
                  </MicrophoneSwitch>
                )}
                <CameraSwitch error={videoInputError} isForbidden={isCameraForbidden} />
              </>
            )}
          </ControlGroup>
          <ControlGroup />
          <ControlGroup>
            {showSettingsButton && (
              <ButtonBarItem
                className={classes('device-settings__video-preview__settings', showSettings && 'active')}
                icon="settings"
                label="video_preview.settings"
                aria-expanded={showSettings}
                onClick={() => onShowSettingsChange?.(!showSettings)}
              />
            )}
            {showVirtualBackgroundsButton && (
              <ButtonBarItem
                className={classes(
                  'device-settings__video-preview__virtual-backgrounds',
                  showVirtualBackgrounds && 'active',
                )}
                icon="picture"
                label="video_preview.background"
                aria-expanded={showVirtualBackgrounds}
                onClick={() => onShowVirtualBackgroundsChange?.(!showVirtualBackgrounds)}
              />
            )}
          </ControlGroup>
        </ControlBar>
      )}
    </div>
  );
}
