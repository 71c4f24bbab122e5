import { VideoType } from '@/core/constants';
import { Logger } from '@/core/errors';
import { VideoServerActions } from '../../actions/VideoServerActions';
import { NoiseSuppression } from '../../effects';
import type { ConferenceStay } from '../conference/ConferenceStay';
import { giveCameraUp, hasBackground, putBackground, removeBackground } from './background';
import type { LocalMedia } from './LocalMedia';

interface Owner extends ConferenceStay {
  readonly local: LocalMedia;
}

/** What is done to the viewer's picture and sound before they are sent. */
export class Effects {
  readonly #owner: Owner;

  constructor(owner: Owner) {
    this.#owner = owner;
  }

  /** True when the microphone is in the wanted state. */
  async toggleNoiseSuppression(enable = false): Promise<boolean> {
    const { localAudioTrack: track, micMediaStreamTrack } = this.#owner.local;
    const hasEffect = track?.hasEffect ?? false;
    if (hasEffect === enable) return true;
    if (!track) return false;
    if (enable && micMediaStreamTrack?.readyState !== 'live') {
      Logger.error('NS: mic audio required');
      return false;
    }
    if (enable && micMediaStreamTrack?.getSettings().channelCount !== 1) {
      Logger.error('NS: mono audio required');
      return false;
    }
    Logger.info(`NS: Attempting to set enabled=${enable}`);
    try {
      const effect = enable ? await NoiseSuppression.createEffect() : undefined;
      await track.setEffect(effect);
      await effect?.isRunning();
      return true;
    } catch (error) {
      if (enable) await track.setEffect(undefined).catch(() => Logger.warn('NS: Failed to stop'));
      Logger.warn(`NS: Failed to set enabled=${enable}`, error);
      return false;
    }
  }

  /**
   * Switches the background on or off; without `enable`, to the other state. Nobody sees the room
   * from the choice on until its background is there, and no picture at all when that fails.
   */
  async toggleBackgroundEffect(enable?: boolean, imageUrl?: string): Promise<void> {
    const { local } = this.#owner;
    const camera = local.localVideoTrack;
    if (camera?.videoType !== VideoType.CAMERA) throw new Error('Effect cannot be applied');
    const isHidden = hasBackground(camera);
    if (!isHidden && (enable ?? true)) {
      try {
        await local.withhold(camera, () => putBackground(camera, imageUrl));
      } catch (error) {
        // switched off meanwhile, or another camera has taken its place
        if (camera.disposed) return;
        giveCameraUp(error);
        throw error;
      }
      return;
    }
    if (enable) await putBackground(camera, imageUrl);
    else await removeBackground(camera);
    VideoServerActions.receivedLocalVideoTrack(camera, this.#owner.channelInfo);
  }
}
