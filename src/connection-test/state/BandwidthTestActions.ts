/*
 * Empties the bandwidth store first, then starts the probe without awaiting it.
 */
import { dispatch } from '@/core/dispatcher';
import { BandwidthProbe } from './BandwidthProbe';

export const BandwidthTestActions = {
  setTesting(): void {
    dispatch({ type: 'BANDWIDTH_TEST_TESTING' });
    void BandwidthProbe.start();
  },
};
