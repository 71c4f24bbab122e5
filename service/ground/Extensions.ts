import type { Service } from './service';

/**
 * A place where areas add to what another one does: `meetingEnds.of(service).add((meeting) => …)` in their `start`.
 * Each running service has its own list, so that two in one process don't hear of each other.
 */
export class Extensions<Extension> {
  private readonly lists = new WeakMap<object, Set<Extension>>();

  of({ cable }: Pick<Service, 'cable'>): Set<Extension> {
    let list = this.lists.get(cable);
    if (!list) {
      list = new Set();
      this.lists.set(cable, list);
    }
    return list;
  }
}
