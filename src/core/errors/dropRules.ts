/*
 * Decides which errors are kept out of the reports. The error is reduced to its message, which is
 * held against the rules for one platform and then against those that apply everywhere: aborted or
 * offline work, and the list of patterns. One hit is enough and nothing is remembered between
 * calls.
 */
import type { PlatformFacts } from '@/core/platform/Platform';
import { errorMatches, isIgnoredError } from './errorTests';
import { messageOf } from './messageOf';

/** Messages that tell nothing about the client: lost connections, and what browsers and libraries mutter. */
const NOISE = [
  /Jingle error:/,
  /No SSRC lines found/,
  /No SSRC owner known/,
  /no transceiver for old/,
  /^Feature discovery error: null$/,
  /^Ping timeout$/,
  /^Cannot read propert(y 'send' of null|ies of null \(reading 'send'\))$/,
  /^null is not an object .*send/,
  /(socket|ws) is null$/i,
  /^NetworkError when attempting to fetch resource\.$/,
  /^The network connection was lost\.$/,
  /ResizeObserver loop (limit exceeded|completed with undelivered notifications)/,
  /^cancelled$/,
  /^The Internet connection appears to be offline\.$/,
  /The operation couldn.t be completed. Software caused connection abort/,
  /^Object Not Found Matching Id:/,
  // parts of the client that a lost connection kept away
  /^(Failed to fetch|error loading) dynamically imported module/,
  /^Importing a module script failed/,
  /^Unable to preload CSS/,
];
const FOREIGN_FRAME = /^Blocked a frame with origin .+ Protocols, domains, and ports must match\./;
/**
 * Compared as a whole text, so a message with anything before or after it is not dropped by this
 * rule.
 */
const INSECURE_SOCKET =
  "Failed to construct 'WebSocket': An insecure WebSocket connection may not be initiated from a page loaded over HTTPS.";

export function isDropped(error: unknown, platform: PlatformFacts): boolean {
  const message = messageOf(error);
  if (platform.isOnIos() && FOREIGN_FRAME.test(message)) return true;
  if (platform.isYandexBot() && message === INSECURE_SOCKET) return true;
  if (platform.isGoogleBot() && message === 'WebSocket is not defined') return true;
  // Patterns anchored at both ends drop the bare text alone: "cancelled" goes, while "The upload
  // was cancelled" is still reported.
  return isIgnoredError(error) || NOISE.some((pattern) => errorMatches(error, pattern));
}
