/*
 * Works out which features hold for a person, a company or a meeting. Each question begins with
 * the list kept in the service's data, copied into a map, which the registered rules then change
 * in turn. The two yes-or-no helpers and the HTTP route share that path and differ in the asker
 * they hand to the rules. No result is kept, so a changed list or rule counts from the next
 * question on.
 */
import { defineArea } from '../ground/area';
import { Extensions } from '../ground/Extensions';
import { Refusal } from '../ground/Refusal';
import type { Service } from '../ground/service';
import type { Account } from './accounts/Account';
import { administers, findAccount } from './accounts/rights';
import { meetingById } from './meetings/findMeeting';
import type { Meeting } from './meetings/Meeting';
import { type Company, findCompany } from './organizations/Company';
import { currentCompany } from './organizations/currentCompany';

declare module '../ground/area' {
  interface Data {
    /** What this deployment offers, as the client's feature types. */
    features: { type: number; name: string; param?: string | number }[];
  }
}

/** By type, with its parameter. */
export type Features = Map<number, string | number | undefined>;
/**
 * A rule has to cope with either of the last two being undefined: the account when nobody is
 * signed in or a meeting is asked about as such, the meeting when the question is about a person
 * alone.
 */
export interface Asker {
  company: Company;
  account: Account | undefined;
  meeting: Meeting | undefined;
}
/** Other areas add here who has more than the deployment offers, or less: a plan, a company, a meeting. */
export const featureRules = new Extensions<(features: Features, asker: Asker) => void>();

/** What somebody has, or everybody in a meeting. */
export function featuresOf(service: Service, asker: Asker): Features {
  // The map is new for each call, so rules may set and delete without touching the stored list. A
  // feature without a parameter has the value undefined, which is why its presence must be tested
  // with has and not with get.
  const features: Features = new Map(service.data.features.map(({ type, param }) => [type, param]));
  // All rules work on the same map, so each sees what the ones before it left: a feature that one
  // deletes is back if a later one sets it.
  for (const change of featureRules.of(service)) change(features, asker);
  return features;
}

/** Whether somebody can begin something of this kind. What they have of it already stays, whatever their plan is by now. */
export function mayHave(service: Service, account: Account, feature: number): boolean {
  // The person's own company counts here, and no meeting is passed on, so rules that look for a
  // meeting leave this answer alone.
  const company = findCompany(service, account.organization_id);
  return featuresOf(service, { company, account, meeting: undefined }).has(feature);
}

/** Whether a meeting has something: its company counts, not the one of whoever asks there. */
export function meetingHas(service: Service, meeting: Meeting, feature: number): boolean {
  // A meeting whose company is not in the list has no features at all: the answer is false before
  // any rule is asked.
  const company = service.data.organizations.find(({ id }) => id === meeting.organization_id);
  return company !== undefined && featuresOf(service, { company, account: undefined, meeting }).has(feature);
}

export const notInPlan = () => new Refusal(403, 'This is not part of the plan.');

export default defineArea({
  name: 'features',
  // The type is the key in the map, so it must be unique: of two entries with the same type, only
  // the parameter of the later one would survive.
  seed: () => [
    { type: 11, name: 'recording' },
    { type: 23, name: 'moderator controls' },
    { type: 25, name: 'video' },
    { type: 27, name: 'video recording' },
    { type: 28, name: 'live streams' },
    { type: 29, name: 'themes' },
    { type: 30, name: 'custom branding' },
    { type: 31, name: 'transcriptions' },
    { type: 32, name: 'locking' },
    { type: 33, name: 'one-time access code' },
    { type: 34, name: 'search' },
    { type: 35, name: 'whiteboard' },
    { type: 39, name: 'custom access codes' },
    { type: 40, name: 'upload of hold music' },
    { type: 41, name: 'new hold music' },
    { type: 42, name: 'call display' },
    { type: 48, name: 'streaming to other networks' },
    { type: 49, name: 'streaming on the own network' },
    { type: 55, name: 'hold music in the waiting room' },
    { type: 56, name: 'custom virtual backgrounds' },
    { type: 57, name: 'breakout rooms' },
    { type: 60, name: 'private chat' },
    { type: 61, name: 'meetings for two' },
    { type: 65, name: 'pop-out window' },
    { type: 66, name: 'telephone systems' },
    { type: 67, name: 'drive' },
    { type: 68, name: 'second camera' },
    { type: 69, name: 'live streams from the meeting' },
    { type: 78, name: 'company chat' },
    { type: 80, name: 'stage view by itself' },
    { type: 81, name: 'calling out' },
    { type: 82, name: 'webinars' },
    { type: 83, name: 'polls' },
    { type: 84, name: 'calls to the host' },
    { type: 85, name: 'video calls to contacts' },
    { type: 88, name: 'administrators sign in as users' },
    { type: 91, name: 'end-to-end encryption' },
    { type: 92, name: 'captions' },
    { type: 93, name: 'files without end' },
    { type: 94, name: 'switching a video call' },
    { type: 95, name: 'search in the team chat' },
    { type: 96, name: 'chimes of online participants' },
    { type: 97, name: 'video resolution', param: 720 },
  ],
  start(service) {
    const { http, data } = service;
    /** For the signed-in person and their company; with a meeting, what holds there for everybody. */
    http.get('/features', (request) => {
      const { conference_call_id, organization_id } = request.query as Record<string, string | undefined>;
      const account = findAccount(data, request.session.accountId);
      const meeting = meetingById(service, conference_call_id);
      // The company named in the query counts only if the asker administers it. Otherwise it is
      // passed over without an error, and the answer is about their current company.
      const isAdministrator = account && organization_id && administers(account, organization_id);
      // A meeting that is found goes before everything else. With both a meeting of company 2 and
      // organization_id=3 in the query, the answer is about company 2, even for an administrator
      // of 3.
      const company = meeting
        ? findCompany(service, meeting.organization_id)
        : isAdministrator
          ? findCompany(service, organization_id)
          : currentCompany(service, request);
      // An undefined parameter is left out of the JSON, so type 25 arrives as just its type, while
      // 97 arrives with its param of 720 unless a rule has changed it.
      return [...featuresOf(service, { company, account, meeting })].map(([type, param]) => ({
        type,
        param,
      }));
    });
  },
});
