import { perService } from './perService';

/**
 * A place where areas add to what another one does: `meetingEnds.of(service).add((meeting) => …)` in their `start`.
 * Each running service has its own list, so that two in one process don't hear of each other.
 */
export class Extensions<Extension> {
  readonly of = perService(() => new Set<Extension>());
}
