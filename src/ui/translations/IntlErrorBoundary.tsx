/*
 * Catches what the screens below throw while rendering and puts a fixed page in their place. The
 * error first sets the state that picks the page and is then reported, except the skippable kind,
 * which gets the loading screen and no report. Nothing sets the state back, so the children return
 * only with a new mount.
 */
import { Component, type ReactNode } from 'react';
import { isSkippableError, sendError } from '@/core/errors';
import { LoadingScreen } from '../loading/LoadingScreen';
import '../error/error.css';

interface State {
  hasError: boolean;
  skipRender: boolean;
}

/** The last to catch a failure. It speaks English without any table, since those may be what failed. */
export class IntlErrorBoundary extends Component<{ children: ReactNode }, State> {
  override state: State = { hasError: false, skipRender: false };

  static getDerivedStateFromError(error: unknown): State {
    return { hasError: true, skipRender: isSkippableError(error) };
  }

  override componentDidCatch(error: unknown): void {
    if (!isSkippableError(error)) sendError('IntlErrorBoundary#componentDidCatch', error);
  }

  override render(): ReactNode {
    // A skippable error sets both flags, so this test must come first.
    if (this.state.skipRender) return <LoadingScreen />;
    if (!this.state.hasError) return this.props.children;
    return (
      <div className="error-page" lang="en">
        <div className="error-page__inner">
          <h1 className="display">Oops! Something went wrong.</h1>
          <p>
            We are sorry for the inconvenience.
            <br />
            Usually, you can reload the page to fix the error.
          </p>
        </div>
      </div>
    );
  }
}
