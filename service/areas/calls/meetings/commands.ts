import { z } from 'zod';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { ConferenceMode, WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import { plainLine } from '../../../../src/core/validation';
import { isScreened } from '../../../../src/meeting/state/participants/isScreened';
import { beginningOf } from '../../../ground/beginningOf';
import { Extensions } from '../../../ground/Extensions';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { meetingHas, notInPlan } from '../../people/features';
import { isWaiting, mayEnter, mayListen } from './admission';
import {
  changeRole,
  endForAll,
  enter,
  leave,
  leaveDoor,
  pardons,
  removals,
  remove,
  sendToDoor,
  takeOut,
  waitAtDoor,
} from './attendance';
import { changeMode } from './changeMode';
import { Target } from './invite';
import type { Meeting } from './Meeting';
import { isModerator, onlyLooksOn, type Participant } from './Participant';
import { isValid, pushList, pushMeeting, pushParticipants, pushTo, tell } from './pushes';
import { dial, hangUp, inviteToVideo } from './telephone';
import type { Visit } from './visits';

/**
 * Who may do it: whoever has the meeting open, whoever was let in, moderators, or moderators and everybody
 * for themselves.
 */
type Right = 'visitor' | 'participant' | 'moderator' | 'self or moderator';

export interface CommandContext {
  service: Service;
  visit: Visit;
  meeting: Meeting;
  /** Who asks. */
  self: Participant;
  /** The participant whom it is about: the one who is named, else the one who asks. */
  target: Participant;
  /** The client's own words. */
  data: unknown;
}

export interface Command {
  right: Right;
  /** `false` when there is nothing to keep. */
  run(context: CommandContext): unknown;
}

const Name = z.object({
  name: z
    .string()
    .transform((name) => plainLine(beginningOf(plainLine(name), 100)))
    .refine((name) => name !== '' && !/^Guest \d/.test(name)),
});
const Joining = z.object({ audio: z.boolean().default(false), muted: z.boolean().default(true) });
const Answers = z.object({
  registration_answers: z
    .array(z.unknown())
    .max(100)
    .refine((answers) => JSON.stringify(answers).length < 20_000),
});
const Event = z.object({
  participant: z.object({ mic_working: z.boolean(), video_working: z.boolean() }).partial().default({}),
});
const AllowAll = z.object({ screened_only: z.boolean().nullish() });

const nothing: Command = { right: 'visitor', run: () => false };

/** Changes the participant whom the command is about, and tells everybody. */
const change = (right: Right, fields: (context: CommandContext) => Partial<Participant>): Command => ({
  right,
  run: (context) => {
    Object.assign(context.target, fields(context));
    pushParticipants(context.service, context.meeting, [context.target]);
  },
});

/** "Mute all" and "Unmute all" are modes of the meeting too. */
const muteEverybody = (conference_mode: ConferenceMode): Command => ({
  right: 'moderator',
  run: ({ service, meeting }) =>
    changeMode(
      service,
      meeting,
      { conference_mode },
      { unmute: conference_mode === ConferenceMode.CONVERSATION_MODE },
    ),
});

const setMeeting = (fields: Partial<Meeting>): Command => ({
  right: 'moderator',
  run: ({ service, meeting }) => {
    Object.assign(meeting, fields);
    pushMeeting(service, meeting);
  },
});

/** The organizer leads in any case, and nobody can take themselves out this way. */
function mustBeAnother({ self, target }: CommandContext): void {
  if (target === self || target.role === 'organizer')
    throw new Refusal(403, 'That is not possible for this participant.');
}

const removing = (run: (context: CommandContext) => void): Command => ({
  right: 'moderator',
  run: (context) => {
    mustBeAnother(context);
    run(context);
    pushParticipants(context.service, context.meeting, [context.target]);
  },
});

/** Lets people in, whatever holds them at the door. */
export function admit(service: Service, meeting: Meeting, participants: readonly Participant[]): void {
  for (const one of participants)
    Object.assign(one, {
      waiting_room_status: WaitingRoomStatus.ADMITTED,
      waits: false,
      // their page may load anew before they are in
      last_open_visit: one.visit + 1,
    });
  pushParticipants(service, meeting, participants);
  pushList(service, meeting, participants);
}

const giveRole = (role: 'moderator' | 'participant'): Command => ({
  right: 'moderator',
  run: ({ service, meeting, target }) => {
    if (target.role === 'organizer') return;
    changeRole(service, meeting, target, role);
    // who leads may speak at any time, and in a talk nobody else does
    if (role === 'moderator') target.muted = target.muted ? 1 : 0;
    else if (meeting.muted) target.muted = 2;
    pushParticipants(service, meeting, [target]);
    pushList(service, meeting, [target]);
    for (const follow of roleChanges.of(service)) follow(meeting, target);
  },
});
/** Other areas add here which other rooms a participant moderates from now on, or no more. */
export const roleChanges = new Extensions<(meeting: Meeting, changed: Participant) => void>();

/** Other areas add here what else a page may ask for on the participants channel. */
export const moreCommands = new Extensions<Record<string, Command>>();
/** Called before a moderator gives a participant another name: until then they go by the old one. */
export const namings = new Extensions<(context: CommandContext, name: string) => void>();

/** What a page may ask for on the participants channel. */
export const commands: Record<string, Command> = {
  ping: nothing,
  update_media_devices: nothing,
  update_transport_protocol: nothing,
  update_fullstory_session_url: nothing,

  join_call: {
    right: 'visitor',
    run: ({ service, visit, meeting, self, data }) => {
      if (!mayEnter(meeting, self)) {
        // the last place went while their join page was open
        if (mayListen(meeting, self)) pushTo(service, self, { event: 'room_full' });
        throw new Refusal(403, 'They have not been admitted.');
      }
      const { audio, muted } = Joining.parse(data);
      enter(service, visit, audio, muted);
    },
  },
  leave_call: { right: 'visitor', run: ({ service, visit }) => leave(service, visit) },
  end_call: { right: 'moderator', run: ({ service, meeting }) => endForAll(service, meeting) },

  send_participants: {
    right: 'visitor',
    run: ({ service, meeting, self }) => pushList(service, meeting, [self]),
  },
  fetch_connect_video_delay: {
    right: 'visitor',
    run: ({ service, self }) => pushTo(service, self, { event: 'connect_video_delay', delay: 0 }),
  },
  save_participant_event: change('visitor', ({ data }) => Event.parse(data).participant),

  update_name: {
    right: 'visitor',
    run: ({ service, meeting, self, data }) => {
      self.name = Name.parse(data).name;
      pushParticipants(service, meeting, [self]);
      pushList(service, meeting, [self]);
    },
  },
  update_observer: change('visitor', ({ data }) => ({
    is_observer: z.object({ observer: z.boolean() }).parse(data).observer,
  })),
  create_or_update_name_and_contact: change('moderator', (context) => {
    const { name } = Name.parse(context.data);
    for (const tell of namings.of(context.service)) tell(context, name);
    return { name };
  }),
  create_or_update_registration_answers: change('self or moderator', ({ data }) => Answers.parse(data)),

  mute_participant: change('self or moderator', ({ meeting, self, target }) => ({
    muted: (meeting.muted && self !== target) || target.muted === 2 ? 2 : 1,
  })),
  request_unmute_participant: {
    right: 'participant',
    run: ({ service, meeting, self }) => {
      const permission = mayUnmute(meeting, self);
      pushTo(service, self, { event: 'unmute_permission', participant_id: self.id, permission });
    },
  },
  unmute_participant: change('self or moderator', ({ meeting, self, target }) => {
    // their own telephone is no way round it
    if (!isModerator(self) && !mayUnmute(meeting, target))
      throw new Refusal(403, 'The moderators decide that.');
    return { muted: target !== self && onlyLooksOn(target) ? 1 : 0 };
  }),
  unmute_all_participants: muteEverybody(ConferenceMode.CONVERSATION_MODE),
  soft_mute_all_participants: muteEverybody(ConferenceMode.Q_AND_A_MODE),
  mute_all_participants: muteEverybody(ConferenceMode.PRESENTATION_MODE),

  raise_hand: change('participant', ({ self }) => {
    if (self.inside === 0) throw new Refusal(403, 'They are not in the meeting.');
    return { hand_raised: self.hand_raised ?? Date.now() };
  }),
  lower_hand: change('self or moderator', () => ({ hand_raised: null })),

  dialout_participant: {
    right: 'self or moderator',
    run: ({ service, meeting, self, target, data }) => {
      if (!meetingHas(service, meeting, FeatureType.DIALOUT)) throw notInPlan();
      service.limits.count(`invitations by participant ${self.id}`, 60, 600);
      dial(service, meeting, target, Target.parse(data), self);
    },
  },
  cancel_dialout: {
    right: 'self or moderator',
    run: ({ service, meeting, target }) => hangUp(service, meeting, target),
  },
  switch_to_video: {
    right: 'moderator',
    run: ({ service, meeting, self, target }) => inviteToVideo(service, meeting, target, self),
  },
  switch_from_phone: {
    right: 'visitor',
    run: ({ service, meeting, self }) => {
      const telephone = meeting.participants.find(
        ({ id, is_internet }) => id === self.source_id && !is_internet,
      );
      if (telephone) hangUp(service, meeting, telephone);
    },
  },
  // Digits go nowhere: the telephones here are only played.
  send_digits: { right: 'moderator', run() {} },

  add_moderator: giveRole('moderator'),
  remove_moderator: giveRole('participant'),
  kick_participant: removing(({ service, meeting, target }) => {
    remove(service, meeting, target);
    for (const follow of removals.of(service)) follow(meeting, target);
  }),
  block_participant: removing(({ service, meeting, target }) => {
    target.blocked = true;
    changeRole(service, meeting, target, 'participant');
    takeOut(service, meeting, target);
    tell(service, meeting, 'participant_blocked', { participant_id: target.id, blocked: true });
  }),
  unblock_participant: removing(({ service, meeting, target }) => {
    target.blocked = false;
    tell(service, meeting, 'participant_blocked', { participant_id: target.id, blocked: false });
    for (const follow of pardons.of(service)) follow(meeting, target);
  }),
  lock: setMeeting({ locked: true }),
  unlock: {
    right: 'moderator',
    run: ({ service, meeting }) => {
      meeting.locked = false;
      // whoever stood before it is on their way in, also when it closes again at once
      for (const one of meeting.participants)
        one.last_open_visit = Math.max(one.last_open_visit ?? 0, one.visit);
      pushMeeting(service, meeting);
    },
  },

  enter_waiting_room: change('visitor', ({ visit }) => {
    waitAtDoor(visit);
    return {};
  }),
  leave_waiting_room: change('visitor', ({ service, visit, self }) => {
    leaveDoor(service, visit);
    // a later page of theirs may still want to come in, as on another device
    const hasLeft = isWaiting(self) && !self.waits && visit.number === self.visit;
    return hasLeft && self.waiting_room_status !== WaitingRoomStatus.DENIED
      ? { waiting_room_status: WaitingRoomStatus.LEFT }
      : {};
  }),
  waiting_room_allow: {
    right: 'moderator',
    run: ({ service, meeting, target }) => admit(service, meeting, [target]),
  },
  waiting_room_deny: removing(({ service, meeting, target }) => {
    if (isModerator(target) && !isWaiting(target))
      throw new Refusal(403, 'That is not possible for this participant.');
    // another host has just let them in
    if (target.inside) takeOut(service, meeting, target);
    Object.assign(target, { waits: false, waiting_room_status: WaitingRoomStatus.DENIED });
  }),
  waiting_room_allow_all: {
    right: 'moderator',
    run: ({ service, meeting, data }) => {
      const { screened_only } = AllowAll.parse(data);
      const waiting = meeting.participants.filter((one) => one.waits && (!screened_only || isScreened(one)));
      admit(service, meeting, waiting);
    },
  },
  send_to_waiting_room: removing(({ service, meeting, target }) => {
    sendToDoor(service, meeting, target);
    pushList(service, meeting, [target]);
  }),
};

/** Other areas say here which other meetings people moderate than the one that they have open. */
export const leadsBeside = new Extensions<(visit: Visit) => Visit | undefined>();

const mayUnmute = (meeting: Meeting, self: Participant) =>
  isModerator(self) || (!meeting.muted && self.muted !== 2);

function isAllowed(right: Right, { meeting, self, target }: CommandContext): boolean {
  if (right === 'visitor') return true;
  if (!mayListen(meeting, self)) return false;
  // One's own telephone is oneself too.
  const isOwn = target === self || target.source_id === self.id;
  return right === 'participant' || isModerator(self) || (right === 'self or moderator' && isOwn);
}

/** Carries out a command for the participant whose visit it is, if they may give it. */
export function obey(
  service: Service,
  command: Command,
  visit: Visit,
  data: { participant_id?: unknown; id?: unknown },
): unknown {
  const { meeting, participant: self } = visit;
  if (!isValid(visit)) return;
  const canName = command.right.endsWith('moderator');
  const id = canName ? (data.participant_id ?? data.id) : undefined;
  const find = (all: Meeting) => all.participants.find((one) => String(one.id) === String(id));
  const target = id === undefined ? self : find(meeting);
  if (!target) {
    const beside = [...leadsBeside.of(service)]
      .map((lead) => lead(visit))
      .find((one) => one && find(one.meeting));
    return beside && obey(service, command, beside, data);
  }
  const context = { service, visit, meeting, self, target, data };
  if (!isAllowed(command.right, context)) throw new Refusal(403, 'Only a moderator can do that.');
  return command.run(context);
}
