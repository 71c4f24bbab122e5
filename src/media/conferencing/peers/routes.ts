import type { ConnectionOptions } from '../types';

/** The servers through which the two sides may find each other. */
export type Routes = Pick<RTCConfiguration, 'iceServers' | 'iceTransportPolicy'>;

export const hasRelay = (servers: readonly RTCIceServer[]): boolean =>
  servers.some(({ urls }) => [urls].flat().some((url) => /^turns?:/.test(url)));

/** The servers that the client knows by itself, and those that the service has named. */
export function routesOf(
  { iceServers: own = [], preferRelay }: ConnectionOptions,
  relays: readonly RTCIceServer[],
): Routes {
  const iceServers = [...own, ...relays];
  return { iceServers, iceTransportPolicy: preferRelay && hasRelay(iceServers) ? 'relay' : 'all' };
}
