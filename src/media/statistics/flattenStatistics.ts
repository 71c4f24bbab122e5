/** What the conferencing library has gathered: values and their times, by report or by single figure. */
export type GatheredStatistics = Readonly<
  Record<string, { readonly times: readonly number[]; readonly values: readonly unknown[] }>
>;
type Series = Record<string, unknown[]>;

/** Fields that identify a client, and say nothing about its call. */
const LEFT_OUT: ReadonlySet<string> = new Set(['id', 'fingerprint']);

const isReport = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

/** Makes one row of values of each figure. Nothing when there are none. */
export function flattenStatistics(gathered: GatheredStatistics): Series | undefined {
  const series: Series = {};
  let found = false;
  for (const [key, { times, values }] of Object.entries(gathered)) {
    if (values.length === 0 || key.startsWith('googCertificate')) continue;
    found = true;
    if (!key.endsWith('-')) {
      series[key] = [...values];
      series[key.replace(/[^-]*$/, 'timestamp')] = [...times];
      continue;
    }
    for (const report of values.filter(isReport)) {
      if (report.type === 'certificate') continue;
      for (const [field, value] of Object.entries(report)) {
        if (LEFT_OUT.has(field)) continue;
        series[key + field] ??= [];
        series[key + field]?.push(value);
      }
    }
  }
  return found ? series : undefined;
}
