import { classes } from '../classes';
import './brand.css';

/** The product's own sign: two people meet. Its dot takes the brand's colour. */
export function BrandMark({ className, title }: { className?: string; title?: string }) {
  return (
    <svg
      className={classes('brand__mark', className)}
      viewBox="0 0 22 22"
      role={title ? 'img' : undefined}
      aria-label={title}
      aria-hidden={title ? undefined : true}
    >
      <path
        d="M3 8l8 11 8-11"
        fill="none"
        stroke="currentColor"
        strokeWidth="3.5"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
      <circle cx="11" cy="4.5" r="3" fill="var(--accent)" />
    </svg>
  );
}
