import type { ReactNode } from 'react';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { Door } from '@/ui/frames/Door';
import './door-page.css';

type Props = {
  id?: string;
  /** A picture or sign above the words. */
  sign?: ReactNode;
  title: ReactNode;
  /** What it means for the viewer. */
  description?: ReactNode;
  children?: ReactNode;
};

/** Whatever stands between somebody and the meeting: one line, what it means, and the way on. */
export const DoorPage = ({ id, sign, title, description, children }: Props) => (
  <Door brand={<BrandLogo />}>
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
