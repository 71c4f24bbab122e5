/*
 * Renders progress bars in their sizes and styles, a level meter and a spinner, all from constant
 * values, so any movement comes from the components or their styles.
 */
import { Card } from '../card/Card';
import { Loading } from '../loading/Loading';
import { Level } from '../progress/Level';
import { ProgressBar } from '../progress/ProgressBar';

/**
 * `as const` keeps each entry a literal type, so it can be passed as `style`; without it the array
 * would widen to string[].
 */
const variants = ['primary', 'accent', 'success', 'info', 'warning', 'error'] as const;

/**
 * The bars take an amount and a total, so 75 of 100 is three quarters, while Level takes one
 * number with no total. One indeterminate bar is given an amount and a total and the other
 * neither, which shows the style both with and without a known share.
 */
export function Progress() {
  return (
    <>
      <Card title="Progress Bars" id="progress_bars">
        <div className="stack list-all">
          <ProgressBar amount={75} total={100} label="Progress Bar Label" note="Progress Bar Footer Note" />
          <ProgressBar
            style="indeterminate"
            animate
            amount={75}
            total={100}
            label="(Animated) Progress Bar:"
          />
          <ProgressBar style="indeterminate" animate label="Indeterminate Progress Bar:" />
          <ProgressBar
            className="progress--small"
            amount={75}
            total={100}
            label="A Small Progress Bar (class=progress--small)"
          />
          <ProgressBar
            className="progress--xsmall"
            amount={75}
            total={100}
            label="An Extra Small Progress Bar (class=progress--xsmall)"
          />
          {variants.map((style) => (
            <ProgressBar key={style} style={style} amount={75} total={100} label={`Variant: ${style}`} />
          ))}
          <Level value={0.62} label="Your voice" />
        </div>
      </Card>
      <Card title="Spinner" id="spinner">
        <Loading />
      </Card>
    </>
  );
}
