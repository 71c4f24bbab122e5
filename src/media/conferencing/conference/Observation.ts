/*
 * Wires a media exchange to a statistics reporter and, unless the endpoint is silent, a microphone
 * listener. Connections are handed over as functions, so the reporter reads the current ones at
 * each call; its figures go back out through the exchange. Loudness goes to `onLevel` unrounded
 * and to the peers in coarser steps. `follow` has to be called again when the sent audio track
 * changes, and `stop` ends both watchers.
 */
import { MicrophoneListener } from '../speech/MicrophoneListener';
import { StatisticsReporter } from '../statistics/StatisticsReporter';
import type { ConferenceOptions, ConferenceStatistics } from '../types';
import type { MediaExchange } from './MediaExchange';

interface Options {
  media: MediaExchange;
  options: ConferenceOptions;
  me: string;
  region: string;
  /** A screen neither hears nor speaks. */
  silent: boolean;
  onStatistics(statistics: ConferenceStatistics): void;
  onLevel(level: number): void;
  onTalkWhileMuted(): void;
}

/** What is watched while a conference lasts: how the connections do, who is how loud, who talks while muted. */
export class Observation {
  readonly statistics: StatisticsReporter;
  readonly microphone: MicrophoneListener | undefined;
  readonly #media: MediaExchange;
  #shownLevel = 0;

  constructor({ media, options, me, region, silent, onStatistics, onLevel, onTalkWhileMuted }: Options) {
    this.#media = media;
    this.statistics = new StatisticsReporter({
      connections: () => media.connections,
      active: () => media.active,
      me,
      region,
      gather: options.gatherStats !== false,
      onStatistics,
      share: (figures) => media.shareFigures(figures),
    });
    if (silent) return;
    this.microphone = new MicrophoneListener({
      createVoiceActivityProcessor: options.enableTalkWhileMuted
        ? options.createVoiceActivityProcessor
        : undefined,
      onLevel: (level) => {
        onLevel(level);
        const shown = Math.round(level * 10) / 10;
        // Only a change of the rounded level is sent: after 0.42, which goes out as 0.4, 0.44
        // sends nothing and 0.46 sends 0.5.
        if (shown !== this.#shownLevel) media.sendLevel(shown);
        this.#shownLevel = shown;
      },
      onTalkWhileMuted,
    });
    this.follow();
  }

  /** Listens to the microphone that is sent now. */
  follow(): void {
    this.microphone?.follow(this.#media.local.tracks.get('audio'));
  }

  stop(): void {
    this.statistics.stop();
    this.microphone?.stop();
  }
}
