export { type ErrorReport, ErrorReporter, errorReporter, sendError } from './ErrorReporter';
export { errorMatches, isIgnoredError, isSkippableError } from './errorTests';
export { Logger } from './Logger';
export { messageOf } from './messageOf';
