/** The parts of every screen that is about cameras, microphones and speakers. */
export { CameraSelect } from './device-settings/CameraSelect';
export { DeviceErrorAlert } from './device-settings/DeviceErrorAlert';
export { DeviceSettingsForm } from './device-settings/DeviceSettingsForm';
export { MicrophoneSelect } from './device-settings/MicrophoneSelect';
export { MirrorPreviewCheckbox } from './device-settings/MirrorPreviewCheckbox';
export { NoiseSuppressionCheckbox } from './device-settings/NoiseSuppressionCheckbox';
export { SpeakerSelect } from './device-settings/SpeakerSelect';
export { TestSoundButton } from './device-settings/TestSoundButton';
export { type ResolutionOption, VideoResolutionSelect } from './device-settings/VideoResolutionSelect';
export { AudioAnalyser } from './level/AudioAnalyser';
export { AudioLevel } from './level/AudioLevel';
export { CameraPreview } from './preview/CameraPreview';
export { MediaPreview, type MediaPreviews } from './preview/MediaPreview';
export { OpeningDevices } from './preview/OpeningDevices';
export { VideoPreview } from './preview/VideoPreview';
export { RingbackTone } from './tones/RingbackTone';
export { ToneHelper } from './tones/ToneHelper';
export { VideoElement } from './video/VideoElement';
