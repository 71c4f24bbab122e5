import { useIntl } from '@/ui/text';
import type { Speed } from '../state/BandwidthTestStore';

/** Writes a speed in the reader's language, "93,20" in German; a dash before anything was measured. */
export function useSpeedText(): (speed: Speed) => string {
  const { formatNumber } = useIntl();
  return (speed) =>
    speed === 0
      ? '-'
      : formatNumber(Number(speed), {
          minimumFractionDigits: 2,
          maximumFractionDigits: 2,
          useGrouping: false,
        });
}
