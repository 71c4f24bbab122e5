import type { AnchorHTMLAttributes } from 'react';

/** A link that the browser opens by itself. A new tab never learns which page opened it. */
export function ExternalLink({ rel, children, ...rest }: AnchorHTMLAttributes<HTMLAnchorElement>) {
  return (
    <a rel={rel ?? (rest.target ? 'noopener noreferrer' : undefined)} {...rest}>
      {children}
    </a>
  );
}
