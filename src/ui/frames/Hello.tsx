import type { ReactNode } from 'react';
import './home.css';

type Props = {
  /** An `Avatar` of size "portrait". */
  picture: ReactNode;
  title: ReactNode;
  /** The part's name, for those who listen. */
  label?: string;
  /** Links by which others find you. */
  children?: ReactNode;
};

/** Who is signed in. The ways to begin (`<section className="start">`) stand beside it. */
export function Hello({ picture, title, label, children }: Props) {
  return (
    <section className="hello" aria-label={label}>
      {picture}
      <div>
        <h1 className="title">{title}</h1>
        {children && <div className="hello__ways">{children}</div>}
      </div>
    </section>
  );
}
