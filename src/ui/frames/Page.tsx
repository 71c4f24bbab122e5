import { type ReactNode, useEffect, useRef, useState } from 'react';
import { classes } from '../classes';
import { FormattedNumber } from '../text';
import './page.css';

type Props = {
  /**
   * Without one: a wide column and one of 304 px beside it. "nav": a `PlaceList`, then the place. "wide": one column of
   * the same width as both.
   */
  kind?: 'nav' | 'full' | 'narrow' | 'wide';
  className?: string;
  children: ReactNode;
};

/** What stands between the top line and the foot. */
export function Page({ kind, className, children }: Props) {
  return <main className={classes('page', kind && `page--${kind}`, className)}>{children}</main>;
}

type HeadProps = {
  title: ReactNode;
  /** The answer that the page gives: in ink, beside a quiet title. */
  figure?: ReactNode;
  note?: ReactNode;
  /** What can be done with the whole page: one ink button, others quiet. */
  children?: ReactNode;
};

/** The page's one line in large letters, which names the window too. */
export function PageHead({ title, figure, note, children }: HeadProps) {
  const heading = useRef<HTMLHeadingElement>(null);
  const [words, setWords] = useState('');
  const hasFigure = figure !== undefined;
  useEffect(() => {
    const { current } = heading;
    setWords((hasFigure ? current?.firstElementChild : current)?.textContent ?? '');
  });
  return (
    <header className="page__head">
      {words && <title>{words}</title>}
      <div>
        <h1 ref={heading} className="display">
          {!hasFigure ? (
            title
          ) : (
            <>
              <span className="quiet">{title}</span>{' '}
              {typeof figure === 'number' ? <FormattedNumber value={figure} /> : figure}
            </>
          )}
        </h1>
        {note && <p className="quiet">{note}</p>}
      </div>
      {children && <div className="line line--wrap">{children}</div>}
    </header>
  );
}
