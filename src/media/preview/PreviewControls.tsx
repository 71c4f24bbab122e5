/*
 * Draws the switches with which a viewer decides whether to join with microphone and camera. Each
 * one reads the viewer's choice from its device store and works out from the host's ban and the
 * device's error whether something stands in the way. Words, icons and flags then go to one shared
 * button, which keeps no state of its own. A press sends the opposite of the current choice to
 * MediaDeviceActions, and the switch follows the store from there.
 */
import type { ReactNode } from 'react';
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { ButtonBarItem } from '@/ui/control-bar';
import type { IconName } from '@/ui/icon/Icon';
import { AudioInputStore } from '../devices/AudioInputStore';
import { MediaDeviceActions } from '../devices/MediaDeviceActions';
import type { UserMediaErrorKey } from '../devices/userMediaErrors';
import { VideoInputStore } from '../devices/VideoInputStore';

type SwitchProps = {
  word: MessageId;
  on: IconName;
  off: IconName;
  isOn: boolean;
  /** Why it can't be switched now. */
  hindrance: MessageId | undefined;
  hint: MessageId;
  onSwitch: () => void;
  children?: ReactNode;
};

/**
 * Any hindrance other than undefined both disables the button and takes the hint's place in the
 * tooltip, so callers must turn null into undefined first.
 */
function DeviceSwitch({ word, on, off, isOn, hindrance, hint, onSwitch, children }: SwitchProps) {
  return (
    <ButtonBarItem
      className="video-preview__switch"
      icon={isOn ? on : off}
      label={word}
      state={isOn ? 'live' : 'off'}
      tooltip={hindrance ?? hint}
      tooltipPosition="bottom"
      disabled={hindrance !== undefined}
      onClick={onSwitch}
    >
      {children}
    </ButtonBarItem>
  );
}

type Props = {
  error: UserMediaErrorKey | null | undefined;
  /** The meeting's host allows it to nobody but moderators. */
  isForbidden: boolean;
  children?: ReactNode;
};

/** Joins with the microphone on or off. */
export function MicrophoneSwitch({ error, isForbidden, children }: Props) {
  const isChosen = useStore(AudioInputStore, AudioInputStore.joinWithMic);
  // The ban outranks an error, so with both the tooltip names the host. Otherwise 'not_found'
  // becomes 'video_preview.mic.not_found', while null and undefined pass through as no hindrance.
  const hindrance = isForbidden
    ? 'video_preview.mic.host_disabled'
    : error && (`video_preview.mic.${error}` as const);
  // A hindered microphone looks off although the choice in the store stays as it was, so it shows
  // as on again when the hindrance goes.
  return (
    <DeviceSwitch
      word="button_bar.audio"
      on="microphone"
      off="microphone-slash"
      isOn={isChosen && !hindrance}
      hindrance={hindrance ?? undefined}
      hint={isChosen ? 'video_preview.microphone_enabled' : 'video_preview.microphone_disabled'}
      onSwitch={() => MediaDeviceActions.setJoinWithMic(!isChosen)}
    >
      {children}
    </DeviceSwitch>
  );
}

/** Joins with the camera on or off. */
export function CameraSwitch({ error, isForbidden }: Props) {
  const isChosen = useStore(VideoInputStore, VideoInputStore.joinWithCamera);
  // Same order as for the microphone: the ban first, then the error as the last part of the
  // message's id.
  const hindrance = isForbidden
    ? 'video_preview.camera.host_disabled'
    : error && (`video_preview.camera.${error}` as const);
  return (
    <DeviceSwitch
      word="button_bar.video"
      on="video-camera"
      off="video-camera-slash"
      isOn={isChosen && !hindrance}
      hindrance={hindrance ?? undefined}
      hint={isChosen ? 'video_preview.camera_enabled' : 'video_preview.camera_disabled'}
      onSwitch={() => MediaDeviceActions.setJoinWithCamera(!isChosen)}
    />
  );
}
