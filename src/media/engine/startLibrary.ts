import { merge } from 'es-toolkit';
import { Logger } from '@/core/errors';
import { Features } from '@/core/features';
import { page } from '@/core/platform';
import { VideoServerActions } from '../actions/VideoServerActions';
import {
  conferencingLibrary,
  MediaDevicesEvents,
  SCREEN_PICKER_GLOBAL,
  type ScreenPicker,
} from '../conferencing';
import { MediaDevices } from '../devices/MediaDevices';
import { Meeting } from '../MeetingLink';
import type { VideoConfiguration as MeetingOptions } from '../players/VideoStore';
import { VideoConfiguration } from './VideoConfiguration';
import { reportVideoError } from './VideoHelpers';

/** Takes over how this meeting's media are reached. */
export function configure({ bosh, ...options }: MeetingOptions): void {
  merge(VideoConfiguration.connection, options);
  Object.assign(VideoConfiguration.connection, {
    serviceUrl: bosh,
    // a list takes the place of the last meeting's
    iceServers: options.iceServers ?? [],
    ...(Features.enabled('FEATURE_FLAG_MULTI_CAMERA') && { disableSimulcast: true }),
  });
  // The token speaks for the participant, and relays have passwords: those are no text for a console.
  const { mediaToken: _token, iceServers: _relays, ...shown } = VideoConfiguration.connection;
  Logger.info('VideoConfiguration', shown);
}

let listens = false;

/** The desktop shell lists its own screens: the library asks for one of them here. */
const picker: ScreenPicker = {
  openDesktopPicker(options, chosen) {
    Logger.info('openDesktopPicker', options);
    Meeting.room.showDesktopPicker(options, chosen);
  },
};

/** Makes the conferencing library ready. False, and told, when this browser can't hold a conference. */
export function startLibrary(): boolean {
  const library = conferencingLibrary();
  try {
    if (!library) throw new Error('There is no conferencing library.');
    const { logLevel } = VideoConfiguration.connection;
    if (logLevel) library.setLogLevel(logLevel);
    library.init(VideoConfiguration.init);
  } catch (error) {
    VideoServerActions.libraryInitError();
    reportVideoError('connectionInit', error);
    return false;
  }
  if (listens) return true;
  listens = true;
  Object.assign(page, { [SCREEN_PICKER_GLOBAL]: picker });
  library.mediaDevices.on(MediaDevicesEvents.DEVICE_LIST_CHANGED, () => {
    Logger.info('DEVICE_LIST_CHANGED');
    void MediaDevices.updateDeviceList();
  });
  library.mediaDevices.on(MediaDevicesEvents.PERMISSION_PROMPT_SHOWN, () => {
    Logger.info('PERMISSION_PROMPT_SHOWN');
    VideoServerActions.userMediaRequestStarted();
  });
  return true;
}
