import { RequestHelper } from '@/core/requests';

interface Situation {
  readonly isModerator: boolean;
  readonly skippedJoin?: boolean;
  readonly savedJoinWithCamera?: boolean;
  readonly participantCount: number;
  readonly viewingParticipantCount: number;
  readonly isMuted?: boolean;
  readonly isSoftMuted?: boolean;
  readonly isPresentationMode?: boolean;
  /** The camera was off in the room that the viewer comes from. */
  readonly prevCallNoVideo?: boolean;
  readonly isObserverMode?: boolean;
  /** The viewer has been in this call already: their page was closed, or lost the service. */
  readonly isBack?: boolean;
  /** How the viewer was before, in this meeting or in the room that they come from: they stay so. */
  readonly before?: { readonly cameraOn?: boolean; readonly isMuted?: boolean };
}

export interface JoinDefaults {
  readonly joinWithMic: boolean;
  readonly joinWithCamera: boolean;
}

/** From these sizes on, who comes later comes quietly. */
const MANY_PEOPLE = 10;
const MANY_VIEWERS = 50;

/** Whether people come in with microphone and camera until they choose otherwise. */
export function getJoinDefaults(situation: Situation): JoinDefaults {
  const { skippedJoin, savedJoinWithCamera, prevCallNoVideo = false, isObserverMode = false } = situation;
  const { before, isBack = false } = situation;
  const off = (RequestHelper.getQueryStringValue('mute') ?? '').toLowerCase().split(',');
  // observers come to listen: they are heard and seen once they have asked for it
  const joinWithMic =
    before?.isMuted === undefined ? !off.includes('mic') && !isObserverMode : !before.isMuted;
  const joinWithCamera =
    before?.cameraOn ??
    (!off.includes('camera') &&
      !isObserverMode &&
      (skippedJoin ? savedJoinWithCamera === true : !prevCallNoVideo));
  if (situation.isModerator) return { joinWithMic, joinWithCamera };
  // whoever was here already, or comes back with all others from the breakout rooms, doesn't come late
  const [people, viewers] =
    before || isBack ? [0, 0] : [situation.participantCount, situation.viewingParticipantCount];
  const mustBeQuiet = people >= MANY_PEOPLE || situation.isMuted || situation.isSoftMuted;
  const mustBeUnseen = viewers >= MANY_VIEWERS || situation.isPresentationMode;
  return { joinWithMic: joinWithMic && !mustBeQuiet, joinWithCamera: joinWithCamera && !mustBeUnseen };
}
