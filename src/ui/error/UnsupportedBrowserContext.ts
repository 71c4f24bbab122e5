import { type ComponentType, createContext } from 'react';
import { ErrorScreen } from './ErrorScreen';

/**
 * What people read whose browser can't take part in a meeting. The shell hands the page in; a room shows it in
 * place of itself: `const UnsupportedBrowserPage = use(UnsupportedBrowserContext)`.
 */
export const UnsupportedBrowserContext = createContext<ComponentType<{ isErrorBoundary?: boolean }>>(
  ErrorScreen as ComponentType,
);
