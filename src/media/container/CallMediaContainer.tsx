import type { ReactNode } from 'react';

export interface CallMediaContainerProps {
  /** Takes a step that must have ended before the call is taken off the page. */
  readonly onBeforeUnmount?: (hook: () => Promise<void>) => void;
  readonly children?: ReactNode;
}

/** Holds the media for as long as a call is on the page. */
export function CallMediaContainer({ children }: CallMediaContainerProps) {
  return children;
}
