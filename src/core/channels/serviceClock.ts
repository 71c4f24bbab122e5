/** What the last ping from each cable address said, and when it came. */
const readings = new Map<string, { readonly service: number; readonly here: number }>();

const PING = '{"type":"ping"';

/** Reads the service's clock from the pings that come over this socket. */
export function followClock(socket: Pick<WebSocket, 'url' | 'addEventListener'>): void {
  socket.addEventListener('message', ({ data }) => {
    if (typeof data !== 'string' || !data.startsWith(PING)) return;
    const { message } = JSON.parse(data) as { message?: unknown };
    if (typeof message === 'number') readings.set(socket.url, { service: message * 1000, here: Date.now() });
  });
}

/** What the service's clock shows at this moment of ours; nothing before its first ping. */
export function serviceTime(url: string, moment: number): number | undefined {
  const reading = readings.get(url);
  return reading && reading.service + moment - reading.here;
}
