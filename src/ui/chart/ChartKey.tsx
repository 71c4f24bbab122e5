/*
 * Lists names with their values and, where a figure has a look, puts a small sample of it beside
 * the name. The samples use the same classes as the chart, so both change together in the style
 * sheet.
 */
import { type ReactNode, useId } from 'react';
import { classes } from '../classes';
import type { ChartLook } from './Chart';
import './chart.css';

export interface ChartFigure {
  readonly name: ReactNode;
  readonly value: ReactNode;
  /** How the chart below draws it, if it does. */
  readonly look?: ChartLook | 'line' | 'trend';
}

function Sign({ look }: { look: ChartLook | 'line' | 'trend' }) {
  // Ids count for the whole page, so each hatched sign needs a pattern id of its own. Characters
  // other than letters, digits and underscores are dropped from the generated id so that it can
  // stand in `url(#…)`.
  const hatch = `sign${useId().replace(/\W/g, '')}`;
  return (
    <svg className="chart-key__sign" aria-hidden="true">
      {look === 'part' && (
        <pattern id={hatch} width="5" height="5" patternUnits="userSpaceOnUse" patternTransform="rotate(45)">
          <path className="chart__hatch" d="M0 0V5" />
        </pattern>
      )}
      {look === 'line' || look === 'trend' ? (
        <path className={classes('chart__line', look === 'trend' && 'chart__line--dashed')} d="M0 6H12" />
      ) : (
        <rect
          className={`chart__${look}`}
          x=".5"
          y=".5"
          width="11"
          height="11"
          fill={look === 'part' ? `url(#${hatch})` : undefined}
        />
      )}
    </svg>
  );
}

/** The figures of a page, which are the key to its chart too. */
export function ChartKey({ figures }: { figures: readonly ChartFigure[] }) {
  // Keys are positions, because a name may be any node and so cannot serve as one.
  return (
    <dl className="chart-key">
      {figures.map(({ name, value, look }, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: they keep their places
        <div key={place}>
          <dt>
            {look && <Sign look={look} />}
            {name}
          </dt>
          <dd>{value}</dd>
        </div>
      ))}
    </dl>
  );
}
