import { useStore } from '@/core/dispatcher';
import { Text } from '@/ui/text';
import { TestsStore } from '../state/TestsStore';
import { AudioPlaybackTestSection } from './AudioPlaybackTestSection';
import { BandwidthTestSection } from './BandwidthTestSection';
import { CompleteTestSection } from './CompleteTestSection';
import { MicrophoneTestSection } from './MicrophoneTestSection';
import { VideoTestSection } from './VideoTestSection';

/** In the order in which they run. */
const TESTS = [
  ['MICROPHONE', MicrophoneTestSection],
  ['AUDIO_PLAYBACK', AudioPlaybackTestSection],
  ['BANDWIDTH', BandwidthTestSection],
  ['VIDEO', VideoTestSection],
] as const;

/** The test that is on, or the verdict, always in the same place; below it what the others have come to. */
export function TestList() {
  const current = useStore(TestsStore, TestsStore.getCurrentTest);
  const openFirst = TESTS.toSorted(([one], [other]) => Number(other === current) - Number(one === current));
  return (
    <>
      <h1 className="unseen">
        <Text id="welcome.heading" />
      </h1>
      <CompleteTestSection />
      {openFirst.map(([name, Section]) => (
        <Section key={name} current={name === current} />
      ))}
    </>
  );
}
