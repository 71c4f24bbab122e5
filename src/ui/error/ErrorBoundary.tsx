import { Component, type ReactNode } from 'react';
import { errorMatches, isSkippableError, sendError } from '@/core/errors';
import { LoadingScreen } from '../loading/LoadingScreen';
import { ErrorScreen } from './ErrorScreen';
import { UnsupportedBrowserContext } from './UnsupportedBrowserContext';

interface Props {
  /** In place of the usual error view. */
  errorPage?: ReactNode;
  /** Where the failed screen stood: another place gets a new try. */
  place?: string;
  children: ReactNode;
}

interface State {
  hasError: boolean;
  /** The screen was about to go anyway. */
  skipRender: boolean;
  /** A browser whose rules forbid what a meeting needs. */
  mediaCenterPCError: boolean;
  place: string | undefined;
}

const blank = { hasError: false, skipRender: false, mediaCenterPCError: false };
const isMediaCenter = (error: unknown) =>
  errorMatches(error, 'SecurityError') && navigator.userAgent.includes('Media Center PC');

/** Catches what fails while a screen is drawn, reports it, and offers a way on. */
export class ErrorBoundary extends Component<Props, State> {
  static override contextType = UnsupportedBrowserContext;
  declare context: React.ContextType<typeof UnsupportedBrowserContext>;
  override state: State = { ...blank, place: this.props.place };

  static getDerivedStateFromProps({ place }: Props, state: State): State | null {
    return place === state.place ? null : { ...blank, place };
  }

  static getDerivedStateFromError(error: unknown): Partial<State> {
    const skipRender = isSkippableError(error);
    return { hasError: true, skipRender, mediaCenterPCError: !skipRender && isMediaCenter(error) };
  }

  override componentDidCatch(error: unknown): void {
    if (!isSkippableError(error) && !isMediaCenter(error))
      sendError('ErrorBoundary#componentDidCatch', error);
  }

  override render(): ReactNode {
    const { hasError, skipRender, mediaCenterPCError } = this.state;
    if (!hasError) return this.props.children;
    if (skipRender) return <LoadingScreen />;
    const UnsupportedBrowserPage = this.context;
    if (mediaCenterPCError) return <UnsupportedBrowserPage isErrorBoundary />;
    return this.props.errorPage ?? <ErrorScreen />;
  }
}
