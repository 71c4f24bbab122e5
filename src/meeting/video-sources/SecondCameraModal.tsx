/*
 * Lets the viewer pick a camera, see its preview and share it as a second picture. The dialog
 * keeps only the chosen id and looks the device up in the store. Confirming hides the dialog
 * first, then opens the camera and hands its stream to `MediaActions`.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { MediaActions, MediaHelpers, VideoInputStore, VideoStore } from '@/media';
import { CameraPreview, CameraSelect } from '@/media/screens';
import { InCallModalActions } from '@/meeting/state';
import { ConfirmModal } from '@/ui/modal';
import { Text } from '@/ui/text';

const { hide2ndCameraToggle: hide } = InCallModalActions;

async function shareCamera(deviceId: string): Promise<void> {
  hide();
  try {
    // With `exact` the browser fails rather than opening a different camera. The bare numbers for
    // frame rate and height are only wishes, so a camera with less still opens.
    const mediaStream = await navigator.mediaDevices.getUserMedia({
      video: { deviceId: { exact: deviceId }, frameRate: 30, height: 720 },
    });
    if (VideoStore.isVideoReady()) MediaActions.startMediaSharing({ mediaStream, secondCamera: true });
    // the call ended while the camera opened: nobody else would close it
    else for (const track of mediaStream.getTracks()) track.stop();
  } catch (error) {
    // A refused permission and a camera that has gone both end here, when the dialog is already
    // hidden.
    MediaHelpers.handleUserMediaError(error, { video: true });
  }
}

/** Shows what another camera sees, beside the viewer's own picture. */
export function SecondCameraModal() {
  const [deviceId, setDeviceId] = useState<string>();
  // Derived from the id: when the store finds no device, the preview goes and the button is
  // disabled.
  const camera = useStore(VideoInputStore, () => VideoInputStore.getDevice(deviceId));
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id="2nd_camera_modal.title" />}
      onCancel={hide}
      confirm={<Text id="2nd_camera_modal.button" />}
      disabledConfirm={!camera}
      onConfirm={() => camera && void shareCamera(camera.deviceId)}
    >
      <div className="stack">
        <p>
          <Text id="2nd_camera_modal.description" />
        </p>
        <CameraSelect
          selectedDeviceId={deviceId}
          onSelected={(device) => setDeviceId(device?.deviceId)}
          isClearable
        />
        {camera && <CameraPreview deviceId={camera.deviceId} groupId={camera.groupId} />}
      </div>
    </ConfirmModal>
  );
}
