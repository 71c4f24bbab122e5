import { flattenStatistics, type GatheredStatistics } from './flattenStatistics';

/** Where to send them, or what to send. */
export type StatsMessage =
  | { readonly method: string; readonly url: string }
  | { readonly channel: 'main' | 'content'; readonly stats: GatheredStatistics };

let target: { readonly method: string; readonly url: string } | undefined;
/** One request after the other. */
let sent: Promise<unknown> = Promise.resolve();

addEventListener('message', ({ data }: MessageEvent<StatsMessage>) => {
  if ('url' in data) {
    target = data;
    return;
  }
  const stats = target?.url ? flattenStatistics(data.stats) : undefined;
  if (!target || !stats) return;
  const { method, url } = target;
  const body = JSON.stringify({ channel: data.channel, stats });
  const headers = { 'Content-Type': 'application/json' };
  // they help those who look into trouble later: a call doesn't wait for them
  sent = sent.then(() => fetch(url, { method, headers, body })).catch(() => undefined);
});
