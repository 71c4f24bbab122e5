import type { ReactNode } from 'react';
import { useStore } from '@/core/dispatcher';
import { Phone, PhoneSessionStatus, VideoStore } from '@/media';
import {
  type Command,
  isCallForTwo,
  switchToVideo,
  toggleAudio,
  toggleVideo,
  useCommand,
} from '@/meeting/commands';
import { ParticipantStore } from '@/meeting/state';
import { ControlArrow } from '@/ui/control-bar';
import { PopoverAnchor } from '@/ui/popover';
import { useMessage } from '@/ui/text';
import { AudioDeviceMenu } from './AudioDeviceMenu';
import { CameraDeviceMenu } from './CameraDeviceMenu';
import { CommandButton } from './CommandButton';

type Props = {
  command: Command;
  /** Names the arrow. */
  label: 'button_bar.audio.settings' | 'button_bar.video.settings';
  children: ReactNode;
};

/** Switches a device, and with the arrow beside it another one takes its place. */
function DeviceButtonGroup({ command, label, children }: Props) {
  const say = useMessage();
  const isOffered = useCommand(command) !== undefined;
  const isOnCall = useStore(ParticipantStore, ParticipantStore.isCurrentOnCall);
  // on the way into the call the arrow has its place already, or all buttons would move
  const isComing = useStore(
    Phone,
    () => Phone.isOnCall() || Phone.getSessionStatus() === PhoneSessionStatus.JOINING_CALL,
  );
  const [isReady, hasFailed] = useStore(VideoStore, () => [
    VideoStore.isVideoReady(),
    VideoStore.isVideoConnectionFailed(),
  ]);
  if (!isOffered) return null;
  return (
    <div className="control-bar__pair">
      {!hasFailed && (isComing || (isOnCall && isReady)) && (
        <PopoverAnchor placement="top start">
          <ControlArrow label={say(label)} />
          {children}
        </PopoverAnchor>
      )}
      <CommandButton command={command} />
    </div>
  );
}

export const AudioButtonGroup = () => (
  <DeviceButtonGroup command={toggleAudio} label="button_bar.audio.settings">
    <AudioDeviceMenu />
  </DeviceButtonGroup>
);

/** Whoever speaks with a telephone needs no camera before they ask the other side to the video, and is free with it then. */
export function VideoButtonGroup() {
  const telephone = useStore(ParticipantStore, () => {
    if (!isCallForTwo() || ParticipantStore.isCurrentCameraActive()) return undefined;
    const other = ParticipantStore.findBy({ isPhone: true });
    return other?.switch_video_result ? undefined : other?.id;
  });
  const canSwitch = useCommand(switchToVideo, telephone ?? 0) !== undefined;
  if (canSwitch) return <CommandButton command={switchToVideo} subject={telephone} />;
  return (
    <DeviceButtonGroup command={toggleVideo} label="button_bar.video.settings">
      <CameraDeviceMenu />
    </DeviceButtonGroup>
  );
}
