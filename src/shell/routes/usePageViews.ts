import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { Analytics } from '@/session/analytics';
import { scrollToTop } from '@/ui/layout/scrolling';

/** Each new path counts as a view, and is read from its top. */
export function usePageViews(): void {
  const { pathname } = useLocation();
  useEffect(() => {
    Analytics.pageview(pathname);
    scrollToTop();
  }, [pathname]);
}
