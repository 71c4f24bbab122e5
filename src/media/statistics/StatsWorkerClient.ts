import { RequestHelper } from '@/core/requests';
import type { GatheredStatistics } from './flattenStatistics';
import type { StatsMessage } from './statsUpload.worker';

let worker: Worker | undefined;

function post(message: StatsMessage): void {
  worker ??= new Worker(new URL('./statsUpload.worker.ts', import.meta.url), { type: 'module' });
  worker.postMessage(message);
}

/** Sends what the conferencing library has counted to where the service wants it. */
export const StatsWorkerClient = {
  SEND_INTERVAL_MS: 30_000,
  setStatsUrl: (method: string, url: string) => post({ method, url: RequestHelper.prefixApiUrl(url) }),
  sendStats(channel: 'main' | 'content', stats: GatheredStatistics): void {
    // nobody has said where to
    if (worker) post({ channel, stats });
  },
};
