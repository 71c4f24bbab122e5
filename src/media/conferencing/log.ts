/*
 * Writes messages to the console behind one threshold for the whole module, WARN until setLogLevel
 * changes it.
 */
import { type LogLevel, LogLevels } from './constants';

const ORDER = Object.values(LogLevels);
let least: LogLevel = LogLevels.WARN;

export function setLogLevel(level: LogLevel): void {
  // An unknown level leaves the threshold as it was: its index of -1 would let everything through.
  if (ORDER.includes(level)) least = level;
}

function write(level: LogLevel, texts: unknown[]): void {
  if (ORDER.indexOf(level) < ORDER.indexOf(least)) return;
  console[level === 'trace' ? 'debug' : level]('Conferencing:', ...texts);
}

export const log = {
  debug: (...texts: unknown[]) => write('debug', texts),
  info: (...texts: unknown[]) => write('info', texts),
  warn: (...texts: unknown[]) => write('warn', texts),
};
