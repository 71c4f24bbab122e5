import { useStore } from '@/core/dispatcher';
import { Text } from '@/ui/text';
import { BandwidthTestStore } from '../state/BandwidthTestStore';

/** What was measured, down and up. */
export function BandwidthResults() {
  const [download, upload] = useStore(BandwidthTestStore, () => [
    BandwidthTestStore.getDownloadSpeed(),
    BandwidthTestStore.getUploadSpeed(),
  ]);
  return (
    <ul className="speeds">
      <li>
        <span className="title">{download || '-'}</span>
        <Text id="bandwidth.mbps_download" />
      </li>
      <li>
        <span className="title">{upload || '-'}</span>
        <Text id="bandwidth.mbps_upload" />
      </li>
    </ul>
  );
}
