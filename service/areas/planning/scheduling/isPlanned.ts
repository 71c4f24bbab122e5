/*
 * Tells meetings with a plan from those without, and narrows their type.
 */
import type { Meeting } from '../../calls/meetings/Meeting';
import type { Planned } from './Series';

export type PlannedMeeting = Meeting & Planned;
export const isPlanned = (meeting: Meeting | undefined): meeting is PlannedMeeting =>
  meeting?.plan !== undefined;
