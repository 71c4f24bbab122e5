import type { ParticipantRecord } from '@/meeting/state';

type Flag = keyof ParticipantRecord;

const ACTIVE: readonly Flag[] = ['handRaised', 'isModerator', 'isOnCall'];
const OTHERS: readonly Flag[] = ['isStreaming', 'blocked', 'isLeft', 'isNeverOnCall'];

/** Whoever has the first flag stands before those who don't, and so on; equals stay as they came. */
const byFlags = (flags: readonly Flag[]) => {
  const place = (one: ParticipantRecord) =>
    flags.reduce((sum, flag, at) => (one[flag] ? sum : sum + 2 ** (flags.length - at)), 0);
  return (a: ParticipantRecord, b: ParticipantRecord) => place(a) - place(b);
};

/** Raised hands first, then who leads, who is heard and who watches; last those who aren't there. */
export const orderParticipants = (all: readonly ParticipantRecord[]): readonly ParticipantRecord[] => [
  ...all.filter(({ activeHuman }) => activeHuman).sort(byFlags(ACTIVE)),
  ...all.filter(({ activeHuman }) => !activeHuman).sort(byFlags(OTHERS)),
];
