/*
 * Draws the last analytics report of a category from the slice store. The request's status decides
 * first between loading, failure, nothing and one of three views. Each view turns its report's own
 * field names into common rows, which the chart over time and the ranked tables share. The figure
 * beside the page's title reads the same reports separately.
 */
import type { CSSProperties, ReactNode } from 'react';
import { AnalyticsCategory } from '@/core/constants/podcasts';
import { useShallowEqualSelector } from '@/core/slices';
import type { MessageId } from '@/locales';
import { Chart } from '@/ui/chart/Chart';
import { ChartKey } from '@/ui/chart/ChartKey';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Loading } from '@/ui/loading/Loading';
import { Text, useIntl, useMessage } from '@/ui/text';
import { adImpression, adListen, livestreamAnalytic, placeName, reportOf } from './reports';
import './analytics.css';

/**
 * The common shape of a line in any report. What "average" means depends on the view: time
 * listened, CPM or time viewed.
 */
interface Row {
  readonly name: string;
  readonly total: number;
  readonly average: number;
}

/** What the report comes to, beside its title. */
export function ReportFigure({ category }: { category: AnalyticsCategory }) {
  const { formatNumber } = useIntl();
  // Hooks must run in the same order at each render, so all three reports are read and one is
  // picked afterwards, whatever the category.
  const totals = [
    useShallowEqualSelector(adListen.getLast())?.ad_listen_total.total_listens,
    useShallowEqualSelector(adImpression.getLast())?.ad_impression_total.total_impression,
    useShallowEqualSelector(livestreamAnalytic.getLast())?.livestream_total.total_views,
  ];
  // The categories here must stand in the order of the totals above: IMPRESSION has index 1 and so
  // picks total_impression.
  const total =
    totals[
      [AnalyticsCategory.LISTEN, AnalyticsCategory.IMPRESSION, AnalyticsCategory.LIVE_STREAM].indexOf(
        category,
      )
    ];
  // Only a missing report hides the figure; a total of 0 is shown as a number.
  return total === undefined ? null : formatNumber(total);
}

/** The answer to what the filters ask. */
export function ReportView({ category }: { category: AnalyticsCategory }) {
  const status = useShallowEqualSelector(reportOf[category].getRequestStatus('fetch'));
  if (status === 'pending') return <Loading />;
  if (status === 'rejected') return <FetchFailed />;
  // Before the first request there is neither a report nor an error, so nothing is drawn.
  if (status !== 'fulfilled') return null;
  if (category === AnalyticsCategory.LISTEN) return <Audience />;
  return category === AnalyticsCategory.IMPRESSION ? <Monetization /> : <LiveStreams />;
}

/**
 * Shows total listens and average time listened, over time and then by place, category, source and
 * device. The tables are left out when nobody listened, while the two figures stay and show the
 * zero.
 */
function Audience() {
  const say = useMessage();
  const { formatNumber } = useIntl();
  const report = useShallowEqualSelector(adListen.getLast());
  // The status and the report are read apart, so a missing report is handled here as well. The
  // hooks stand above this return and run either way.
  if (!report) return null;
  const { total_listens, average_time_listened } = report.ad_listen_total;
  // Accepts any list whose rows carry these two numbers; the caller says which field names the
  // row, as it differs between the lists.
  const rowsOf = <T extends { total_listens: number; average_time_listened: number }>(
    list: readonly T[],
    name: (row: T) => string,
  ) => list.map((row) => ({ name: name(row), total: row.total_listens, average: row.average_time_listened }));
  // Kept as a message id: the tables translate it themselves, while the chart needs finished text
  // for its titles and gets it through say.
  const average = 'analytics.table_column.avg_time';
  return (
    <>
      <ChartKey
        figures={[
          { name: <Text id="analytics.total" />, value: formatNumber(total_listens), look: 'full' },
          { name: <Text id={average} />, value: formatNumber(average_time_listened), look: 'trend' },
        ]}
      />
      <Periods
        name={say('analytics.title.audience')}
        average={say(average)}
        rows={rowsOf(report.ad_listen_period_data, (row) => row.period_name)}
      />
      {total_listens > 0 && (
        <div className="ranks-all">
          <Breakdown
            title="analytics.table_header.country_state"
            average={average}
            rows={rowsOf(report.ad_listens_geo_data, (row) => placeName(row, say('analytics.other')))}
          />
          <Breakdown
            title="analytics.title.category"
            average={average}
            rows={rowsOf(report.ad_listen_category_data, (row) => row.category)}
          />
          <Breakdown
            title="analytics.title.source"
            average={average}
            rows={rowsOf(report.ad_listen_source_data, (row) => row.source)}
          />
          <Breakdown
            title="analytics.title.device_type"
            average={average}
            rows={rowsOf(report.ad_listen_device_data, (row) => row.device_type)}
          />
        </div>
      )}
    </>
  );
}

/**
 * The same layout as for the audience, with impressions as the total and CPM as the average, and
 * with tables for place and category only.
 */
function Monetization() {
  const say = useMessage();
  const { formatNumber } = useIntl();
  const report = useShallowEqualSelector(adImpression.getLast());
  if (!report) return null;
  const { total_impression, average_cpm } = report.ad_impression_total;
  const rowsOf = <T extends { total_impression: number; average_cpm: number }>(
    list: readonly T[],
    name: (row: T) => string,
  ) => list.map((row) => ({ name: name(row), total: row.total_impression, average: row.average_cpm }));
  // Used for the tables' column heads; the figure and the chart take a message of their own.
  const average = 'analytics.table_header.avg_cpm';
  return (
    <>
      <ChartKey
        figures={[
          { name: <Text id="analytics.total" />, value: formatNumber(total_impression), look: 'full' },
          { name: <Text id="analytics.avg_cpm" />, value: formatNumber(average_cpm), look: 'trend' },
        ]}
      />
      <Periods
        name={say('analytics.impressions')}
        average={say('analytics.avg_cpm')}
        rows={rowsOf(report.ad_impression_period_data, (row) => row.period_name)}
      />
      {total_impression > 0 && (
        <div className="ranks-all">
          <Breakdown
            title="analytics.table_header.country_state"
            average={average}
            rows={rowsOf(report.ad_impression_geo_data, (row) => placeName(row, say('analytics.other')))}
          />
          <Breakdown
            title="analytics.title.category"
            average={average}
            rows={rowsOf(report.ad_impression_category_data, (row) => row.category)}
          />
        </div>
      )}
    </>
  );
}

/**
 * Figures and tables without a chart over time. The unique views appear only as a figure, since
 * the rows carry total views and average time.
 */
function LiveStreams() {
  const say = useMessage();
  const { formatNumber } = useIntl();
  const report = useShallowEqualSelector(livestreamAnalytic.getLast());
  if (!report) return null;
  const { total_views, average_time_viewed, total_unique_views } = report.livestream_total;
  const rowsOf = <T extends { total_views: number; average_time_viewed: number }>(
    list: readonly T[],
    name: (row: T) => string,
  ) => list.map((row) => ({ name: name(row), total: row.total_views, average: row.average_time_viewed }));
  // Puts the explanation in the title of the label. The name is used to build both message ids:
  // "views" gives "analytics.table_column.views" and the same with "_tooltip".
  const explained = (name: 'unique_views' | 'views') => (
    <span title={say(`analytics.table_column.${name}_tooltip`)}>
      <Text id={`analytics.table_column.${name}`} />
    </span>
  );
  // The average time viewed shares its label with the average time listened.
  const average = 'analytics.table_column.avg_time';
  return (
    <>
      <ChartKey
        figures={[
          { name: explained('unique_views'), value: formatNumber(total_unique_views) },
          { name: explained('views'), value: formatNumber(total_views) },
          { name: <Text id={average} />, value: formatNumber(average_time_viewed) },
        ]}
      />
      {total_views > 0 && (
        <div className="ranks-all">
          <Breakdown
            title="analytics.title.device_type"
            average={average}
            rows={rowsOf(report.livestream_device_data, (row) => row.platform_name)}
          />
          <Breakdown
            title="analytics.title.geography"
            average={average}
            rows={rowsOf(report.livestream_geo_data, (row) => row.geolocation)}
          />
        </div>
      )}
    </>
  );
}

/** Totals over time; the average of each stands where one points. */
function Periods({ name, average, rows }: { name: string; average: string; rows: readonly Row[] }) {
  const { formatNumber } = useIntl();
  // A single period has no course to draw, so the chart needs at least two. The figures above it
  // already give the totals.
  if (rows.length < 2) return null;
  // Columns carry the totals and the trend line the averages, both in the order of the rows, so
  // that the two match by position.
  return (
    <Chart
      aria-label={name}
      format={(value) => formatNumber(value)}
      trend={rows.map((row) => row.average)}
      columns={rows.map((row) => ({
        label: row.name,
        title: `${row.name}: ${formatNumber(row.total)} · ${average} ${formatNumber(row.average)}`,
        parts: [{ value: row.total, look: 'full' }],
      }))}
    />
  );
}

/**
 * A table of names with a bar, the total and the average. Rows stay in the order they come in;
 * nothing is sorted here.
 */
function Breakdown({
  title,
  average,
  rows,
}: {
  title: MessageId;
  average: MessageId;
  rows: readonly Row[];
}): ReactNode {
  const { formatNumber } = useIntl();
  // The largest total fills the bar: with totals of 50 and 20 the bars are 100% and 40% wide. The
  // extra 1 keeps the divisor from being 0 when all totals are 0, and from being -Infinity when
  // there are no rows.
  const most = Math.max(...rows.map(({ total }) => total), 1);
  return (
    <table className="ranks">
      <thead>
        <tr>
          <th>
            <Text id={title} />
          </th>
          <td />
          <th>
            <Text id="analytics.table_column.total" />
          </th>
          <th className="quiet">
            <Text id={average} />
          </th>
        </tr>
      </thead>
      <tbody>
        {rows.map((row) => (
          <tr key={row.name}>
            <td>{row.name}</td>
            <td aria-hidden="true" className="ranks__bar">
              <i style={{ '--value': `${(100 * row.total) / most}%` } as CSSProperties} />
            </td>
            <td className="strong">{formatNumber(row.total)}</td>
            <td className="quiet">{formatNumber(row.average)}</td>
          </tr>
        ))}
      </tbody>
    </table>
  );
}
