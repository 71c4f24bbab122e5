import { today } from '@internationalized/date';
import { Chart, type ChartColumn } from '@/ui/chart/Chart';
import { useIntl, useMessage } from '@/ui/text';
import { type Moment, timeline } from './timeline';

type Props<F> = {
  figures: readonly F[];
  /** The days that the report is filtered by, if any. */
  range?: unknown;
  /** Whose days they are, to know the one that isn't over. */
  timeZone?: string;
  /** Months, however few days there are. */
  by?: 'month';
  /** What it shows, for those who can't see it. */
  name: string;
  kind?: 'bars' | 'line';
  parts: (rows: readonly F[]) => ChartColumn['parts'];
  /** What the parts of a day come to, in words. */
  titleOf: (rows: readonly F[]) => string;
  format?: (value: number) => string;
  /** What a press on a day or a month does, if anything. */
  pressOf?: (rows: readonly F[]) => (() => void) | undefined;
};

/** A report's figures over time. */
export function DaysChart<F extends { readonly day: string }>({
  figures,
  range,
  timeZone = 'UTC',
  by,
  name,
  kind = 'bars',
  parts,
  titleOf,
  format,
  pressOf,
}: Props<F>) {
  const say = useMessage();
  const { formatDate, formatNumber } = useIntl();
  const moments = timeline(figures, { range, by, today: String(today(timeZone)) });
  if (moments.length < 2) return null;
  const nameOf = ({ key }: Moment<F>) =>
    formatDate(`${key}-01`.slice(0, 10), {
      timeZone: 'UTC',
      month: 'short',
      ...(key.length > 7 ? { day: 'numeric' } : { year: '2-digit' }),
    });
  return (
    <Chart
      kind={kind}
      aria-label={say('reports.chart', {
        what: name,
        from: nameOf(moments[0]!),
        to: nameOf(moments.at(-1)!),
      })}
      format={format ?? ((value) => formatNumber(value))}
      columns={moments.map((moment) => ({
        label: moment.isNow && moment.key.length > 7 ? say('reports.today') : nameOf(moment),
        title: `${nameOf(moment)}: ${titleOf(moment.rows)}`,
        isNow: moment.isNow,
        parts: parts(moment.rows),
        onClick: pressOf?.(moment.rows),
      }))}
    />
  );
}
