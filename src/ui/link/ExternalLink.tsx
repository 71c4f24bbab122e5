import type { AnchorHTMLAttributes } from 'react';
import { RequestHelper } from '@/core/requests';

/**
 * A link that the browser opens by itself. A new tab never learns which page opened it. A path is the service's: the
 * phone app's own page lies elsewhere.
 */
export function ExternalLink({ rel, href, children, ...rest }: AnchorHTMLAttributes<HTMLAnchorElement>) {
  return (
    <a
      rel={rel ?? (rest.target ? 'noopener noreferrer' : undefined)}
      href={href?.startsWith('/') ? RequestHelper.prefixApiUrl(href) : href}
      {...rest}
    >
      {children}
    </a>
  );
}
