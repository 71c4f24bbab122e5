import { ChatMode, WaitingRoomStatus } from '@/core/constants';
import { Features } from '@/core/features';
import { isSameValue } from '@/core/records';
import { ConferenceCall, type ParticipantRecord, ParticipantStore } from '@/meeting/state';

/** The viewer leads this meeting, and it can be led from here. */
export const leads = () =>
  ParticipantStore.isCurrentModerator() && Features.enabled('FEATURE_FLAG_MODERATOR_CONTROLS');

/** A person in the meeting, or in its audience. */
export const findPerson = (id: number): ParticipantRecord | undefined =>
  ParticipantStore.get(id) ?? ParticipantStore.getStreamingAttendees().find((one) => one.id === id);

/** In this very meeting. From one of its rooms those in the main one are seen too: nobody can be shown or written to there. */
export const isHere = (one: ParticipantRecord | undefined): one is ParticipantRecord =>
  one !== undefined && ConferenceCall.isLoaded() && isSameValue(one.meeting_id, ConferenceCall.get('id'));

/** Whether a moderator can send this person away, in one way or another: never another moderator. */
export const canSendAway = (one: ParticipantRecord | undefined): one is ParticipantRecord =>
  one !== undefined && leads() && !one.isModerator && !one.isCurrent;

/**
 * Whether the viewer and somebody may write to each other alone. Moderators always may: in a talk, questions reach
 * nobody else, and whoever asked waits for the answer.
 */
export const mayWriteAlone = (one: Pick<ParticipantRecord, 'isModerator'> | undefined): boolean =>
  ConferenceCall.getChatMode() === ChatMode.CHAT_OPEN_AND_PRIVATE_CHAT ||
  ParticipantStore.isCurrentModerator() ||
  one?.isModerator === true;

/** Whether a person stands at the door, and can be let in. */
export const isWaiting = (one: ParticipantRecord | undefined) =>
  one?.waiting_room_status === WaitingRoomStatus.WAITING || one?.twin_in_waiting_room_breakout === true;

/** Whether a host has turned somebody away. One slip isn't the last word: they can still be let in. */
export const isTurnedAway = (one: ParticipantRecord | undefined) =>
  one?.waiting_room_status === WaitingRoomStatus.DENIED;
