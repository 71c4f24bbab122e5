import { useStore } from '@/core/dispatcher';
import { Text } from '@/ui/text';
import { TestsStore } from '../state/TestsStore';
import { AudioPlaybackTestSection } from './AudioPlaybackTestSection';
import { BandwidthTestSection } from './BandwidthTestSection';
import { CompleteTestSection } from './CompleteTestSection';
import { MicrophoneTestSection } from './MicrophoneTestSection';
import { VideoTestSection } from './VideoTestSection';

/** The tests in the order in which they run; one is open, then the verdict. */
export function TestList() {
  const current = useStore(TestsStore, TestsStore.getCurrentTest);
  return (
    <>
      <h1 className="unseen">
        <Text id="welcome.heading" />
      </h1>
      <MicrophoneTestSection current={current === 'MICROPHONE'} />
      <AudioPlaybackTestSection current={current === 'AUDIO_PLAYBACK'} />
      <BandwidthTestSection current={current === 'BANDWIDTH'} />
      <VideoTestSection current={current === 'VIDEO'} />
      <CompleteTestSection />
    </>
  );
}
