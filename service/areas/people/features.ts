/*
 * Works out which features a person or a meeting has. The stored list of the deployment, without
 * its extras, is the start, and the rules that other areas put into `featureRules` then change a
 * copy of it in turn. `mayHave` asks for a person and `meetingHas` for a meeting, both through
 * `featuresOf`, so a rule counts for both. Nothing is cached: a change to the stored list or the
 * rules shows at the next question.
 */
import { FeatureType } from '../../../src/core/constants/featureTypes';
import { type Data, defineArea } from '../../ground/area';
import { Extensions } from '../../ground/Extensions';
import { Refusal } from '../../ground/Refusal';
import type { Service } from '../../ground/service';
import type { Account } from './accounts/Account';
import { type Company, findCompany } from './organizations/Company';

declare module '../../ground/area' {
  interface Data {
    /** What this deployment offers, by their `FeatureType`. */
    features: OfferedFeature[];
  }
}

/**
 * `featuresOf` passes on only `type` and `param`; `name` is there for whoever reads the list.
 */
interface OfferedFeature {
  type: number;
  name: string;
  param?: string | number;
  /** It makes other meetings or pages of what is there: only those have it whose plan or add-on brings it. */
  isExtra?: boolean;
}

type Meeting = Data['meetings'][number];
/** Features by their type, with their parameter. */
export type Features = Map<number, string | number | undefined>;
/**
 * `mayHave` leaves `meeting` undefined and `meetingHas` leaves `account` undefined, so a rule has
 * to check for either before it reads from it.
 */
export interface Asker {
  company: Company;
  account: Account | undefined;
  meeting: Meeting | undefined;
}
/** Other areas add here who has more than the deployment offers, or less: a plan, a company, a meeting. */
export const featureRules = new Extensions<(features: Features, asker: Asker) => void>();

/** The features of a person, or of everybody in a meeting. */
export function featuresOf(service: Service, asker: Asker): Features {
  // Extras are left out even though they are in the list, so a person or a meeting gets one only
  // if a rule sets it.
  const usual = service.data.features.filter(({ isExtra }) => !isExtra);
  // A new map for each question, so rules can delete and set without touching the stored list.
  // VIDEO_RESOLUTION becomes an entry with 720, VIDEO one with undefined: ask with `has`, as `get`
  // can't tell a feature without a parameter from a missing one.
  const features: Features = new Map(usual.map(({ type, param }) => [type, param]));
  // Each rule works on what the ones before it left, so a later rule can take away or overwrite
  // what an earlier one gave.
  for (const change of featureRules.of(service)) change(features, asker);
  return features;
}

/** Whether somebody can begin something of this kind. What they have of it already stays, whatever their plan is by now. */
export function mayHave(service: Service, account: Account, feature: FeatureType): boolean {
  const company = findCompany(service, account.organization_id);
  return featuresOf(service, { company, account, meeting: undefined }).has(feature);
}

/** Whether a meeting has something: its company counts, not the one of whoever asks there. */
export function meetingHas(service: Service, meeting: Meeting, feature: FeatureType): boolean {
  // A meeting whose company isn't found has no features at all, and the answer is false rather
  // than an error.
  const company = service.data.organizations.find(({ id }) => id === meeting.organization_id);
  return company !== undefined && featuresOf(service, { company, account: undefined, meeting }).has(feature);
}

/**
 * Makes a new refusal for each use. Clients get status 403 with this text as `error`.
 */
export const notInPlan = () => new Refusal(403, 'This is not part of the plan.');

/**
 * Used twice: `seed` gives them to a new deployment, `upgrade` to one that already has a list.
 */
const EXTRAS: readonly OfferedFeature[] = [
  { type: FeatureType.EVENT_CONFERENCES, name: 'screening before events', isExtra: true },
  { type: FeatureType.SHOWS_MANAGER, name: 'podcasts', isExtra: true },
  { type: FeatureType.IMPORT_RSS, name: 'import of podcasts', isExtra: true },
];

export default defineArea({
  name: 'features',
  // Adds the extras that a stored list lacks, compared by type, and leaves its other entries as
  // they are. A list that holds SHOWS_MANAGER already gets just the other two, and a second run
  // adds nothing.
  upgrade: (old) => {
    const held = old as OfferedFeature[];
    return [...held, ...EXTRAS.filter(({ type }) => !held.some((one) => one.type === type))];
  },
  // The list of a new deployment. An ordinary feature added here doesn't reach stored lists,
  // because `upgrade` brings only what is in `EXTRAS`.
  seed: () => [
    { type: FeatureType.RECORDING, name: 'recording' },
    { type: FeatureType.MODERATOR_CONTROLS, name: 'moderator controls' },
    { type: FeatureType.VIDEO, name: 'video' },
    { type: FeatureType.RECORDING_VIDEO, name: 'video recording' },
    { type: FeatureType.STREAMING, name: 'live streams' },
    { type: FeatureType.THEMES, name: 'themes' },
    { type: FeatureType.CUSTOM_BRANDING, name: 'custom branding' },
    { type: FeatureType.TRANSCRIPTIONS, name: 'transcriptions' },
    { type: FeatureType.LOCKING, name: 'locking' },
    { type: FeatureType.ONE_TIME_ACCESS_CODE, name: 'one-time access code' },
    { type: FeatureType.SEARCH, name: 'search' },
    { type: FeatureType.WHITEBOARD, name: 'whiteboard' },
    { type: FeatureType.CUSTOM_PINS, name: 'custom access codes' },
    { type: FeatureType.UPLOAD_HOLD_MUSIC, name: 'upload of hold music' },
    { type: FeatureType.NEW_HOLD_MUSIC, name: 'new hold music' },
    { type: FeatureType.CALL_DISPLAY, name: 'call display' },
    { type: FeatureType.YOUTUBE_STREAMING, name: 'streaming to other networks' },
    { type: FeatureType.ORVIK_STREAMING, name: 'streaming on the own network' },
    { type: FeatureType.WAITING_ROOM_HOLD_MUSIC, name: 'hold music in the waiting room' },
    { type: FeatureType.CUSTOM_VIRTUAL_BACKGROUNDS, name: 'custom virtual backgrounds' },
    { type: FeatureType.BREAKOUT_ROOMS, name: 'breakout rooms' },
    { type: FeatureType.PRIVATE_CHAT, name: 'private chat' },
    { type: FeatureType.INSTANT_BREAKOUT, name: 'meetings for two' },
    { type: FeatureType.POPOUT, name: 'pop-out window' },
    { type: FeatureType.SIPGW, name: 'telephone systems' },
    { type: FeatureType.DRIVE, name: 'drive' },
    { type: FeatureType['2ND_CAMERA'], name: 'second camera' },
    { type: FeatureType.STREAM_MODE, name: 'live streams from the meeting' },
    { type: FeatureType.ENTERPRISE_CHAT, name: 'company chat' },
    { type: FeatureType.AUTO_STAGE_VIEW, name: 'stage view by itself' },
    { type: FeatureType.DIALOUT, name: 'calling out' },
    { type: FeatureType.WEBINAR, name: 'webinars' },
    { type: FeatureType.POLL, name: 'polls' },
    { type: FeatureType.CALL_ME, name: 'calls to the host' },
    { type: FeatureType.VIDEO_CALL_OUT, name: 'video calls to contacts' },
    { type: FeatureType.COMPANY_ADMIN_LOGIN_AS_USER, name: 'administrators sign in as users' },
    { type: FeatureType.E2EE, name: 'end-to-end encryption' },
    { type: FeatureType.CALL_CAPTIONING, name: 'captions' },
    { type: FeatureType.UNLIMITED_FILES_RETENTION, name: 'files without end' },
    { type: FeatureType.SWITCH_VIDEO_CALL, name: 'switching a video call' },
    { type: FeatureType.TEAM_CHAT_SEARCH, name: 'search in the team chat' },
    { type: FeatureType.ONLINE_PARTICIPANTS_CHIMES, name: 'chimes of online participants' },
    { type: FeatureType.VIDEO_RESOLUTION, name: 'video resolution', param: 720 },
    ...EXTRAS,
  ],
  start() {},
});
