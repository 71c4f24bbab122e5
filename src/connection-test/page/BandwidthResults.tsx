/*
 * Lists the download and upload speeds from BandwidthTestStore, both under the running gauge and
 * in the frame of a passed test.
 */
import { useStore } from '@/core/dispatcher';
import { Text } from '@/ui/text';
import { BandwidthTestStore } from '../state/BandwidthTestStore';
import { useSpeedText } from './useSpeedText';

/** What was measured, down and up. */
export function BandwidthResults() {
  // A speed of 0 comes out as "-", and 93.2 as "93.20" in English.
  const textOf = useSpeedText();
  const [download, upload] = useStore(BandwidthTestStore, () => [
    BandwidthTestStore.getDownloadSpeed(),
    BandwidthTestStore.getUploadSpeed(),
  ]);
  return (
    <ul className="speeds">
      <li>
        <span className="title">{textOf(download)}</span>
        <Text id="bandwidth.mbps_download" />
      </li>
      <li>
        <span className="title">{textOf(upload)}</span>
        <Text id="bandwidth.mbps_upload" />
      </li>
    </ul>
  );
}
