import { Skeleton } from './Skeleton';
import './loading.css';

/** A page that is on its way: its heading, and some lines. What comes quickly never shows it. */
export const PageSkeleton = () => (
  <div className="page-skeleton">
    <Skeleton className="page-skeleton__title" width="40%" />
    {[70, 50, 60].map((width) => (
      <Skeleton key={width} width={`${width}%`} />
    ))}
  </div>
);
