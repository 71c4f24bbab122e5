import { log } from '../log';
import type { SharedFigures } from '../signalling/protocol';
import type { ActivePeerConnection, CallConnection, ConferenceStatistics } from '../types';
import {
  type ConnectionFigures,
  FigureReader,
  type MeasuredConnection,
  type Report,
} from './ConnectionFigures';
import { summarize } from './summary';

interface Options {
  connections(): MeasuredConnection[];
  /** The one connection whose reports are gathered whole. */
  active(): MeasuredConnection | undefined;
  me: string;
  region: string | undefined;
  gather: boolean;
  onStatistics(statistics: ConferenceStatistics): void;
  /** For the others. */
  share(figures: SharedFigures): void;
}

const PERIOD_MS = 2_000;
/** Reports that nobody takes are dropped after two minutes. */
const MOST_SAMPLES = 60;

/** Asks all connections how they are doing, every two seconds, and tells this client and the others. */
export class StatisticsReporter {
  readonly #options: Options;
  readonly #readers = new WeakMap<CallConnection, FigureReader>();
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
      const { me, region, gather, onStatistics, share } = this.#options;
      const connected = this.#options.connections().filter(({ connected }) => connected);
      const figures = new Map(
        await Promise.all(
          connected.map(async (one) => [one.endpointId, await this.#read(one, gather)] as const),
        ),
      );
      const statistics = summarize(me, region, figures);
      this.latest = statistics;
      onStatistics(statistics);
      // the others get what concerns the way to this endpoint, and no addresses
      const { rtt, serverRegion, quality, bitrate, packetLoss, bandwidth } = statistics;
      share({ rtt, serverRegion, quality, bitrate, packetLoss, bandwidth });
    } catch (error) {
      log.info('a connection went while it was asked', error);
    } finally {
      this.#busy = false;
    }
  }

  async #read(one: MeasuredConnection, gather: boolean): Promise<ConnectionFigures> {
    one.refresh();
    // the browser makes each report anew whenever it is read
    const reports = new Map<string, Report>(await one.connection.getStats());
    if (gather && one === this.#options.active()) this.#gather(reports);
    const reader = this.#readers.get(one.connection) ?? new FigureReader();
    this.#readers.set(one.connection, reader);
    const figures = reader.read(reports, one.ownerOf);
    // the browser goes on reporting the last size of a video that doesn't come any more
    if (!one.forwarded) delete figures.received.video;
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
