import { debounce } from 'es-toolkit';
import { VideoType } from '@/core/constants';
import { Logger } from '@/core/errors';
import { NO_OPENED_CHANNEL, type ReceiverConstraints, type RemoteTrack } from '../../conferencing';
import type { ConferenceStay } from '../conference/ConferenceStay';
import type { StatisticsRelay } from '../conference/StatisticsRelay';

/** The people whom the viewer sees, and how. One record for the page's life, so what waits for a connection is new. */
export interface SelectionState {
  totalTiles: number;
  selectedQuenzoIds: readonly number[];
  onStageQuenzoIds: readonly number[];
  onStageType: VideoType;
}

export const nobodySelected = (): SelectionState => ({
  totalTiles: 0,
  selectedQuenzoIds: [],
  onStageQuenzoIds: [],
  onStageType: VideoType.CAMERA,
});

const FULL_HEIGHT = 2160;
const SMALL_HEIGHT = 180;
const BURST_MS = 100;

/** The larger the crowd, the smaller its pictures. */
function heightOf(totalTiles: number): number {
  if (totalTiles <= 2) return FULL_HEIGHT;
  return totalTiles <= 6 ? 360 : SMALL_HEIGHT;
}

/** What to ask of the conferencing service for these tiles. */
export function receiverConstraints(
  totalTiles: number,
  selected: string[],
  onStage: string[],
): ReceiverConstraints {
  const defaultConstraints = { maxHeight: 0 };
  if (totalTiles === 0) return { defaultConstraints };
  const maxHeight = onStage.length === 0 ? heightOf(totalTiles) : SMALL_HEIGHT;
  const maxFrameRate = maxHeight === SMALL_HEIGHT ? 15 : 30;
  return {
    defaultConstraints,
    constraints: Object.fromEntries([
      ...selected.map((source) => [source, { maxFrameRate, maxHeight }]),
      ...onStage.map((source) => [source, { maxHeight: FULL_HEIGHT }]),
    ]),
    selectedSources: selected,
    onStageSources: onStage,
  };
}

interface Owner extends ConferenceStay {
  readonly remote: { readonly participantMap: ReadonlyMap<string, RemoteTrack> };
  readonly statistics: StatisticsRelay;
}

/** Receives only the videos that are on the screen. */
export class VideoSelection {
  readonly #owner: Owner;
  /** Nothing is asked for before the first video has come. */
  #waiting = false;
  /** The latest wish, if there was one. */
  #wanted: SelectionState | undefined;
  readonly #run = debounce(
    (selection: SelectionState, endpointId: string | undefined) => {
      // what was selected before a rejoin speaks of endpoints that are gone
      if (this.#owner.conference && endpointId === this.#owner.conference.endpointId) this.#apply(selection);
    },
    BURST_MS,
    { edges: ['leading', 'trailing'] },
  );

  constructor(owner: Owner) {
    this.#owner = owner;
  }

  /** True when it takes effect at once. */
  selectParticipants(selection: SelectionState): boolean {
    this.#wanted = selection;
    // also where nobody has a camera on
    this.#owner.statistics.show([...selection.selectedQuenzoIds, ...selection.onStageQuenzoIds]);
    return this.refresh();
  }

  /** Asks again: a video that came just now was not among those asked for. */
  refresh(): boolean {
    const { conference } = this.#owner;
    if (!conference || this.#waiting || !this.#wanted) return false;
    this.#run(this.#wanted, conference.endpointId);
    return true;
  }

  /** Keeps what is selected until `release`. */
  hold(): void {
    this.#waiting = true;
  }
  release(): void {
    if (!this.#waiting) return;
    this.#waiting = false;
    this.refresh();
  }
  cancel(): void {
    this.#run.cancel();
  }

  #apply({ totalTiles, selectedQuenzoIds, onStageQuenzoIds, onStageType }: SelectionState): void {
    const visible = this.#tracksOf(selectedQuenzoIds, VideoType.CAMERA);
    const onStage = this.#tracksOf(onStageQuenzoIds, onStageType);
    Logger.info('selectParticipants', { [onStageType]: onStageQuenzoIds, tiles: selectedQuenzoIds });
    const nameOf = (track: RemoteTrack) => track.getSourceName();
    try {
      this.#owner.conference?.setReceiverConstraints(
        receiverConstraints(totalTiles, visible.map(nameOf), onStage.map(nameOf)),
      );
    } catch (error) {
      Logger.warn('selectParticipants', 'Failed', error);
      if ((error as Error).message === NO_OPENED_CHANNEL) void this.#owner.api.restart();
    }
  }

  /** The videos of these participants. Whoever shares no screen is seen by camera. */
  #tracksOf(ids: readonly number[], type: VideoType): RemoteTrack[] {
    const { participantMap } = this.#owner.remote;
    return ids
      .filter((id) => id !== this.#owner.participantId)
      .flatMap(
        (id) =>
          (type === VideoType.DESKTOP && participantMap.get(`c${id}`)) ||
          participantMap.get(String(id)) ||
          [],
      );
  }
}
