/*
 * Puts microphone, level and speaker above the list of camera places. It holds no state:
 * `audioStream` goes to the level alone, and the other props pass on to `SelectVideoSources`, so
 * the parent keeps the chosen cameras while the sound devices live in their stores.
 */
import { Platform } from '@/core/platform';
import { Text } from '@/ui/text';
import { AudioLevel } from '../level/AudioLevel';
import { MicrophoneSelect } from './MicrophoneSelect';
import { type CameraChoice, SelectVideoSources } from './SelectVideoSources';
import { SpeakerSelect } from './SpeakerSelect';

/** The devices of a room with several cameras. */
export function VideoSourceJoinPanel({
  audioStream,
  ...cameras
}: CameraChoice & { audioStream: MediaStream | null }) {
  // Where the platform can't send sound to a chosen output, the speaker select becomes a note.
  return (
    <div className="stack stack--wide">
      <fieldset className="stack">
        <legend className="strong">
          <Text id="video_source_join_modal.audio_heading" />
        </legend>
        <div className="pair">
          <div className="stack stack--tight">
            <MicrophoneSelect />
            <AudioLevel audioStream={audioStream} warnSystemMuted />
          </div>
          <SpeakerSelect useSystemDefault={!Platform.supportsAudioOutputAPI()} />
        </div>
      </fieldset>
      <section>
        <h3 className="strong">
          <Text id="video_source_join_modal.video_heading" />
        </h3>
        <SelectVideoSources {...cameras} />
      </section>
    </div>
  );
}
