import { type CSSProperties, useId } from 'react';
import { classes } from '../classes';
import './chart.css';

/** Filled, hatched, empty. */
export type ChartLook = 'full' | 'part' | 'rest';

export interface ChartColumn {
  readonly label: string;
  /** What people read when they point at it. */
  readonly title?: string;
  /** Not over yet: it stands out. */
  readonly isNow?: boolean;
  /** A short way for the mouse, to what the list beside the chart leads to as well. */
  readonly onClick?: (() => void) | undefined;
  /** From the bottom up; in a line the first one alone. */
  readonly parts: readonly { readonly value: number; readonly look: ChartLook }[];
}

type Props = {
  columns: readonly ChartColumn[];
  kind?: 'bars' | 'line';
  /** Another amount for each column, as a dashed line over them on a scale of its own. */
  trend?: readonly number[];
  /** How the scale's numbers are written. */
  format: (value: number) => string;
  'aria-label': string;
};

const [TOP, BOTTOM, LABELS] = [10, 150, 172];
/** About as wide is a digit of the scale, which stands at the end. */
const DIGIT_PX = 7;
/** How many labels have room beside each other. */
const MOST_LABELS = 14;

/** Steps that people count in: 1, 2, 5, 10, 20, 25, 50 … */
function stepFor(most: number): number {
  const rough = Math.max(most, 1) / 3.5;
  const power = 10 ** Math.floor(Math.log10(rough));
  const steps = [1, 2, 2.5, 5, 10].map((size) => size * power);
  return steps.find((step) => step >= rough && Number.isInteger(step)) ?? 1;
}

type Point = readonly [x: number, y: number];
/** A soft line through all points. */
const pathThrough = (points: readonly Point[]) =>
  points
    .map(([x, y], place) => {
      if (place === 0) return `M${x} ${y}`;
      const [before, last, after] = [points[place - 2], points[place - 1]!, points[place + 1]];
      const [startX, startY] = [
        last[0] + (x - (before ?? last)[0]) / 6,
        last[1] + (y - (before ?? last)[1]) / 6,
      ];
      const [endX, endY] = [x - ((after?.[0] ?? x) - last[0]) / 6, y - ((after?.[1] ?? y) - last[1]) / 6];
      return `C${startX} ${startY} ${endX} ${endY} ${x} ${y}`;
    })
    .join('');

/** Amounts side by side, in ink: `<Chart columns={[{ label: 'Mon', parts: [{ value: 3, look: 'full' }] }]} … />`. */
export function Chart({ columns, kind = 'bars', trend, format, 'aria-label': label }: Props) {
  const hatch = `hatch${useId().replace(/\W/g, '')}`;
  const heights = columns.map(({ parts }) => parts.reduce((sum, { value }) => sum + Math.max(value, 0), 0));
  const most = Math.max(...heights, 0);
  const step = stepFor(most);
  const scale = (value: number) => ((BOTTOM - TOP) * value) / Math.max(most, step);
  const pitch = 100 / Math.max(columns.length, 1);
  const width = pitch * (columns.length > MOST_LABELS ? 0.7 : 0.5);
  const every = Math.ceil(columns.length / MOST_LABELS);
  const marks = Array.from({ length: Math.floor(Math.max(most, step) / step) + 1 }, (_, mark) => mark * step);
  const room = 16 + DIGIT_PX * Math.max(...marks.map((mark) => format(mark).length));
  // Labels are counted from the end, so that the last column always has one.
  const turn = (place: number) => (columns.length - 1 - place) / every;
  const highest = Math.max(...(trend ?? []), 0);
  const way =
    highest > 0 &&
    pathThrough(
      (trend ?? []).map((value, place) => [place * pitch + width / 2, 96 - (80 * value) / highest]),
    );
  return (
    <svg className="chart" role="img" aria-label={label} style={{ '--scale': `${room}px` } as CSSProperties}>
      <defs>
        {['', 'now'].map((now) => (
          <pattern
            key={now}
            id={`${hatch}${now}`}
            width="5"
            height="5"
            patternUnits="userSpaceOnUse"
            patternTransform="rotate(45)"
          >
            <path className={classes('chart__hatch', now && 'chart__hatch--now')} d="M0 0V5" />
          </pattern>
        ))}
      </defs>
      {marks.map((mark, place) => (
        <g key={mark} className={place > 0 && place < marks.length - 1 ? 'chart__scale--middle' : undefined}>
          <line className="chart__grid" x2="100%" y1={BOTTOM - scale(mark)} y2={BOTTOM - scale(mark)} />
          <text x="100%" dx={room} y={BOTTOM + 4 - scale(mark)} textAnchor="end">
            {format(mark)}
          </text>
        </g>
      ))}
      {kind === 'line' && (
        <svg
          aria-hidden="true"
          y={TOP}
          width="100%"
          height={BOTTOM - TOP}
          viewBox="0 0 100 100"
          preserveAspectRatio="none"
        >
          <polyline
            className="chart__line"
            points={heights
              .map((height, place) => {
                const x = ((place + 0.25) * 100) / heights.length;
                return `${x},${100 - (100 * scale(height)) / (BOTTOM - TOP)}`;
              })
              .join(' ')}
          />
        </svg>
      )}
      {columns.map(({ label: name, title, isNow, parts, ...short }, place) => {
        let y = BOTTOM;
        const x = `${place * pitch}%`;
        return (
          <g
            key={name}
            className={classes(
              isNow && 'chart__now',
              turn(place) % 2 === 1 && 'chart__column--second',
              short.onClick && 'chart__column--leads',
            )}
            {...short}
          >
            {title && <title>{title}</title>}
            {kind === 'bars' &&
              parts.map(({ value, look }) => {
                const height = scale(Math.max(value, 0));
                y -= height;
                return (
                  <rect
                    key={look}
                    className={`chart__${look}`}
                    fill={look === 'part' ? `url(#${hatch}${isNow ? 'now' : ''})` : undefined}
                    x={x}
                    y={y}
                    width={`${width}%`}
                    height={height}
                  />
                );
              })}
            {/* The area to point at covers the whole height, also where the column is low. */}
            {title && <rect x={x} y={TOP} width={`${pitch}%`} height={BOTTOM - TOP} fill="transparent" />}
            {Number.isInteger(turn(place)) && (
              <text x={x} y={LABELS}>
                {name}
              </text>
            )}
          </g>
        );
      })}
      {way && (
        <svg
          className="chart__trend"
          aria-hidden="true"
          y={TOP}
          width="100%"
          height={BOTTOM - TOP}
          viewBox="0 0 100 100"
          preserveAspectRatio="none"
        >
          <path className="chart__halo" d={way} />
          <path className="chart__line chart__line--dashed" d={way} />
        </svg>
      )}
    </svg>
  );
}
