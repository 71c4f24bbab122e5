export { IntlErrorBoundary } from './IntlErrorBoundary';
export { IntlProvider } from './IntlProvider';
export { TranslationGate } from './TranslationGate';
