import type { CSSProperties } from 'react';
import { useStore } from '@/core/dispatcher';
import { dayjs } from '@/core/formats';
import type { MessageId } from '@/locales';
import { Text } from '@/ui/text';
import { BandwidthTestStore } from '../state/BandwidthTestStore';
import './speedometer.css';

function readPhase(): [label: MessageId, speed: string | number] {
  const { isWaitingForDownload, isRunningDownloadTest, isWaitingForUpload } = BandwidthTestStore;
  if (isWaitingForDownload()) return ['bandwidth.waiting_for_download', '-'];
  if (isRunningDownloadTest()) return ['bandwidth.download_speed', BandwidthTestStore.getDownloadSpeed()];
  if (isWaitingForUpload()) return ['bandwidth.waiting_for_upload', '-'];
  return ['bandwidth.upload_speed', BandwidthTestStore.getUploadSpeed()];
}

/** "93,20" in German. */
const inLanguage = (speed: string | number) =>
  Number(speed) ? Number(speed).toLocaleString(dayjs.locale(), { minimumFractionDigits: 2 }) : speed;

/** A round gauge, open at the bottom: how fast it goes right now, and in which direction. */
export function Speedometer() {
  const [label, speed] = useStore(BandwidthTestStore, readPhase);
  const degrees = useStore(BandwidthTestStore, BandwidthTestStore.getSpeedometerDegrees);
  return (
    <div className="speedometer">
      <svg viewBox="8 6 184 184" aria-hidden="true">
        <path className="speedometer__scale" d="M 36.4 163.6 A 90 90 0 1 1 163.6 163.6" />
        <path
          className="speedometer__needle"
          d="M 100 10 V 34"
          style={{ '--degrees': `${degrees}deg` } as CSSProperties}
        />
      </svg>
      <p className="speedometer__speed">
        <span className="display">{inLanguage(speed)}</span>
        <Text id="bandwidth.mbps" />
      </p>
      <p className="speedometer__phase" role="status">
        <Text id={label} />
      </p>
    </div>
  );
}
