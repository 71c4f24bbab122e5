import type { ParticipantRecord } from '../participants';

type Ids = readonly (number | undefined)[];

/**
 * Who is on the stage while nobody was put there: of these lists the first one who isn't the viewer and whom the
 * stage may follow.
 */
export function followedByStage(
  lists: readonly Ids[],
  get: (id: number | undefined) => ParticipantRecord | undefined,
  isFollowed: (one: ParticipantRecord) => boolean,
): ParticipantRecord | undefined {
  for (const ids of lists)
    for (const id of ids) {
      const one = get(id);
      if (one && !one.isCurrent && isFollowed(one)) return one;
    }
  return undefined;
}
