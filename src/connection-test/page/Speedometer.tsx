/*
 * Draws the gauge of the running bandwidth test. BandwidthTestStore gives the phase, the speed and
 * the angle of the needle; the angle only passes through to the stylesheet.
 */
import type { CSSProperties } from 'react';
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { Text } from '@/ui/text';
import { BandwidthTestStore, type Speed } from '../state/BandwidthTestStore';
import { useSpeedText } from './useSpeedText';
import './speedometer.css';

/**
 * The checks follow the order of the test: waiting for download, downloading, waiting for upload.
 * Whatever is left counts as uploading. While waiting the speed is 0, which is written as a dash.
 */
function readPhase(): [label: MessageId, speed: Speed] {
  // Taken off the store and called bare, so these methods must work without their "this".
  const { isWaitingForDownload, isRunningDownloadTest, isWaitingForUpload } = BandwidthTestStore;
  if (isWaitingForDownload()) return ['bandwidth.waiting_for_download', 0];
  if (isRunningDownloadTest()) return ['bandwidth.download_speed', BandwidthTestStore.getDownloadSpeed()];
  if (isWaitingForUpload()) return ['bandwidth.waiting_for_upload', 0];
  return ['bandwidth.upload_speed', BandwidthTestStore.getUploadSpeed()];
}

/** A round gauge, open at the bottom: how fast it goes right now, and in which direction. */
export function Speedometer() {
  const textOf = useSpeedText();
  const [label, speed] = useStore(BandwidthTestStore, readPhase);
  const degrees = useStore(BandwidthTestStore, BandwidthTestStore.getSpeedometerDegrees);
  // The scale is a circle of radius 90 around 100,100. It begins and ends 63.6 to the side and
  // below, as 90 × sin 45° is 63.6, so it spans 270 degrees. The needle is drawn at the top, from
  // the scale at y 10 inwards to 34.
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
        <span className="display">{textOf(speed)}</span>
        <Text id="bandwidth.mbps" />
      </p>
      <p className="speedometer__phase" role="status">
        <Text id={label} />
      </p>
    </div>
  );
}
