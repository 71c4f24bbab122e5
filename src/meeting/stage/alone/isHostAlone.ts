import { ParticipantStore } from '@/meeting/state';

/** Whether the viewer is a host whom nobody has joined yet, in a meeting to which people are invited. */
export const isHostAlone = (): boolean =>
  ParticipantStore.isCurrentModerator() && ParticipantStore.isCurrentAlone();
