import type { MessageId } from '@/locales';
import type { PresentationKind } from '@/meeting/state';

/** Names by ids. */
export type People = ReadonlyMap<number, string>;

/** What somebody who sees the room knows of the others at a glance. */
export interface OthersFacts {
  /** The meeting's id. After a change of rooms everybody is new. */
  readonly meeting: number | undefined;
  readonly here: People;
  readonly hands: People;
  readonly sharers: People;
  /** What has the stage, if it isn't a person. */
  readonly shown: PresentationKind | undefined;
  readonly isRecorded: boolean;
  readonly isStreamed: boolean;
  /** What people are asked now. */
  readonly poll: number | undefined;
  /** Who has given which sign since the last time. */
  readonly reactions: ReadonlyMap<string, People>;
}

interface News {
  readonly id: MessageId;
  /** The people whom it is about; else it is about the meeting itself. */
  readonly names?: readonly string[];
  /** The sign that they have given. */
  readonly reaction?: string;
}

const NOBODY: People = new Map();
const added = (before: People, now: People) =>
  [...now].flatMap(([id, name]) => (before.has(id) ? [] : [name]));

/**
 * What to say after some time. Whoever came and went meanwhile has never been there; who comes in hears who is there,
 * and whether they are recorded.
 */
export function othersNews(before: OthersFacts | undefined, now: OthersFacts): readonly News[] {
  const last = before?.meeting === now.meeting ? before : undefined;
  const here = last?.here ?? NOBODY;
  const stayed = new Map([...(last?.sharers ?? NOBODY)].filter(([id]) => now.here.has(id)));
  const people: readonly News[] = [
    { id: last ? 'room_voice.others_joined' : 'room_voice.others_here', names: added(here, now.here) },
    { id: 'room_voice.others_left', names: added(now.here, here) },
    { id: 'room_voice.others_hands', names: last ? added(last.hands, now.hands) : [] },
    ...[...now.reactions].map(
      ([reaction, people]) =>
        ({ id: 'room_voice.others_react', names: [...people.values()], reaction }) as const,
    ),
    { id: 'room_voice.others_share', names: added(last?.sharers ?? NOBODY, now.sharers) },
    { id: 'room_voice.others_share_ended', names: added(now.sharers, stayed) },
  ];
  const shown: readonly News[] =
    now.shown === last?.shown
      ? []
      : now.shown
        ? [{ id: `room_voice.shown.${now.shown}` }]
        : last?.shown
          ? [{ id: `room_voice.shown_ended.${last.shown}` }]
          : [];
  const meeting: readonly News[] = [
    ...shown,
    ...(now.isRecorded === Boolean(last?.isRecorded)
      ? []
      : [{ id: now.isRecorded ? 'room_voice.recorded' : 'room_voice.recording_ended' } as const]),
    ...(now.isStreamed === Boolean(last?.isStreamed)
      ? []
      : [{ id: now.isStreamed ? 'room_voice.streamed' : 'room_voice.stream_ended' } as const]),
  ];
  const isPollOver = last?.poll !== undefined && last.poll !== now.poll;
  const asked: readonly News[] = isPollOver ? [{ id: 'room_voice.poll_ended' }] : [];
  return [...people.filter(({ names }) => names?.length), ...meeting, ...asked];
}
