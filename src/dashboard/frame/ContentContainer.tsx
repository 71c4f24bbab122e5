import { type ReactNode, Suspense, useState } from 'react';
import { useLocation } from 'react-router';
import { ContentContainerContext } from '@/ui/contexts';
import { ErrorBoundary } from '@/ui/error/ErrorBoundary';
import { ErrorScreen } from '@/ui/error/ErrorScreen';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';

/** Holds the page; in wide windows it scrolls by itself, under the header. Pages may measure and scroll it. */
export function ContentContainer({ children }: { children: ReactNode }) {
  const [element, setElement] = useState<HTMLDivElement | null>(null);
  return (
    <div ref={setElement} className="content" tabIndex={-1}>
      <ContentContainerContext value={element}>
        <ErrorBoundary place={useLocation().pathname} errorPage={<ErrorScreen isPart />}>
          <Suspense fallback={<LoadingScreen />}>{children}</Suspense>
        </ErrorBoundary>
      </ContentContainerContext>
    </div>
  );
}
