/*
 * Passes bytes between a browser and the service through a local port of its own, so that a test
 * can break the connection and restore it. Every open socket is kept in one set, which is how
 * pulling out reaches them all.
 */
import { type AddressInfo, connect, createServer, type Socket } from 'node:net';

/** A cable between one browser and the service, which the test can pull out. */
export async function openCable(service: string) {
  const sockets = new Set<Socket>();
  let isOut = false;
  const server = createServer((near) => {
    if (isOut) return near.destroy();
    // Just the port is taken from the address, so it has to be written out there.
    const far = connect(Number(new URL(service).port), 'localhost');
    for (const [one, other] of [
      [near, far],
      [far, near],
    ] as const) {
      sockets.add(one);
      one.pipe(other);
      // A socket error without a listener would end the process.
      one.on('error', () => other.destroy());
      one.on('close', () => sockets.delete(one));
    }
  });
  await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve));
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    pullOut() {
      isOut = true;
      for (const socket of sockets) socket.destroy();
    },
    plugIn() {
      // Lets new connections through; those that were cut stay cut, and the browser has to connect
      // again.
      isOut = false;
    },
    close() {
      this.pullOut();
      server.close();
    },
  };
}
