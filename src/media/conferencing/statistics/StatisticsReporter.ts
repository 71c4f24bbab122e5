import { log } from '../log';
import type { Peer } from '../peers/Peer';
import type { ActivePeerConnection, ConferenceStatistics } from '../types';
import { type ConnectionFigures, FigureReader, type Report } from './ConnectionFigures';
import { summarize } from './summary';

interface Options {
  peers(): Peer[];
  /** The one connection whose reports are gathered whole. */
  active(): Peer | undefined;
  me: string;
  region: string | undefined;
  gather: boolean;
  onStatistics(statistics: ConferenceStatistics): void;
}

const PERIOD_MS = 2_000;
/** Reports that nobody takes are dropped after two minutes. */
const MOST_SAMPLES = 60;

/** Asks all connections how they are doing, every two seconds, and tells this client and the others. */
export class StatisticsReporter {
  readonly #options: Options;
  readonly #readers = new WeakMap<Peer, FigureReader>();
  readonly #timer: ReturnType<typeof setInterval>;
  #busy = false;
  #gathered: ActivePeerConnection | undefined;
  latest: ConferenceStatistics | undefined;

  constructor(options: Options) {
    this.#options = options;
    this.#timer = setInterval(() => this.#report(), PERIOD_MS);
  }

  get activePeerConnection(): ActivePeerConnection | undefined {
    const peerConnection = this.#options.active()?.connection;
    if (peerConnection !== this.#gathered?.peerConnection)
      this.#gathered = peerConnection && { peerConnection, stats: {} };
    return this.#gathered;
  }

  stop(): void {
    clearInterval(this.#timer);
  }

  async #report(): Promise<void> {
    if (this.#busy) return;
    this.#busy = true;
    try {
      const { me, region, gather, onStatistics } = this.#options;
      const connected = this.#options.peers().filter((peer) => peer.connected);
      const figures = new Map(
        await Promise.all(
          connected.map(async (peer) => [peer.endpointId, await this.#read(peer, gather)] as const),
        ),
      );
      const statistics = summarize(me, region, figures);
      this.latest = statistics;
      onStatistics(statistics);
      // the others get what concerns the way to this endpoint, and no addresses
      const { rtt, serverRegion, quality, bitrate, packetLoss, bandwidth } = statistics;
      for (const peer of connected)
        peer.sendStatistics({ rtt, serverRegion, quality, bitrate, packetLoss, bandwidth });
    } catch (error) {
      log.info('a connection went while it was asked', error);
    } finally {
      this.#busy = false;
    }
  }

  async #read(peer: Peer, gather: boolean): Promise<ConnectionFigures> {
    peer.refresh();
    // the browser makes each report anew whenever it is read
    const reports = new Map<string, Report>(await peer.connection.getStats());
    if (gather && peer === this.#options.active()) this.#gather(reports);
    const reader = this.#readers.get(peer) ?? new FigureReader();
    this.#readers.set(peer, reader);
    const figures = reader.read(reports);
    // the browser goes on reporting the last size of a video that doesn't come any more
    if (!peer.forwarded) delete figures.received.video;
    return figures;
  }

  #gather(reports: ReadonlyMap<string, Report>): void {
    const { stats } = this.activePeerConnection!;
    for (const report of reports.values()) {
      const series = stats[`${report.id}-`] ?? { times: [], values: [] };
      stats[`${report.id}-`] = series;
      series.times.push(report.timestamp);
      series.values.push(report);
      if (series.times.length <= MOST_SAMPLES) continue;
      series.times.shift();
      series.values.shift();
    }
  }
}
