import type { ReactNode } from 'react';
import { BrandLogo } from '../brand/BrandLogo';
import { Door } from './Door';
import { DoorHost, type Host } from './DoorHost';
import './door-page.css';

type Props = {
  id?: string;
  /** Whose meeting it is, while people may still come in. */
  host?: Host;
  /** A picture or sign above the words. */
  sign?: ReactNode;
  title: ReactNode;
  /** What it means for the viewer. */
  description?: ReactNode;
  children?: ReactNode;
};

/** Whatever stands between somebody and where they wanted to go: one line, what it means, and the way on. */
export const DoorPage = ({ id, host, sign, title, description, children }: Props) => (
  <Door brand={<BrandLogo />} beside={host && <DoorHost {...host} />}>
    <section id={id} className="door-page">
      {sign}
      <h1 className="display fs-exclude">{title}</h1>
      {description && (
        <p className="lead fs-exclude" role="status">
          {description}
        </p>
      )}
      {children}
    </section>
  </Door>
);
