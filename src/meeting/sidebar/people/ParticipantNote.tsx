/*
 * Picks at most one message that explains an absence, and draws it, or nothing at all. The checks
 * run in order and the first that fits wins.
 */
import { DialOutStatus, OnCallStatus } from '@/core/constants';
import type { Message } from '@/locales';
import { isTurnedAway } from '@/meeting/commands/participants/rights';
import type { ParticipantRecord } from '@/meeting/state';
import { Text } from '@/ui/text';

/** Why somebody on the list isn't there. */
function absenceOf(one: ParticipantRecord): Message | undefined {
  const { dialout_status: called, on_call_status: status } = one;
  // Blocked and turned away are asked before presence, so they are told even of somebody whose
  // activeHuman is set.
  if (one.blocked) return 'participant_list.blocked';
  if (isTurnedAway(one)) return 'participant_list.turned_away';
  if (one.activeHuman || one.isStreaming) return undefined;
  if (one.twin_in_breakout) return 'participant_list.in_breakout';
  // An answered call falls through, so that somebody who answered and then left is described by
  // their call status.
  if (called && called !== DialOutStatus.ANSWERED) return `participant_list.dialout_status.${called}`;
  if (status === OnCallStatus.LEFT_CALL || status === OnCallStatus.IN_BREAKOUT)
    return `participant_list.${status}`;
  return one.rsvp ? `rsvp_status.${one.rsvp}` : undefined;
}

/** Where somebody is who should be here. */
export function ParticipantNote({ participant }: { participant: ParticipantRecord }) {
  const absence = absenceOf(participant);
  return absence ? <Text id={absence} /> : null;
}
