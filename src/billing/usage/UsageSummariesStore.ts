import { sumBy } from 'es-toolkit';
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { type Nothing, Store } from '@/core/dispatcher';
import { getTime } from '@/core/formats';

/** The minutes of one meeting: free ones, or premium ones under the group that prices them. */
export interface UsageSummary {
  /** The date as people read it; the service sends a moment. */
  readonly date: string;
  readonly conference_subject: string;
  readonly minute_usages: readonly { readonly billing_group?: number | null; readonly minutes: number }[];
}

/** What a plan includes of the minutes of one group. */
export interface PlanBillingGroup {
  readonly billing_group: number | null;
  readonly free_usage: number;
  readonly rate: number;
  /** What all hosts of the company together have used of them in the current cycle. */
  readonly used?: number;
}
type Groups = readonly PlanBillingGroup[];
type Summaries = readonly UsageSummary[];

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_USAGE_SUMMARIES: { usageSummaries: Summaries };
    RECEIVE_USAGE_SUMMARIES_ERROR: Nothing;
    RECEIVE_DATE_RANGE_USAGE_SUMMARIES: { dateRangeUsageSummaries: Summaries };
    RECEIVE_DATE_RANGE_USAGE_SUMMARIES_ERROR: Nothing;
  }
}

interface State {
  readonly loaded: boolean;
  readonly current: Summaries;
  /** The usage on the days that were chosen. */
  readonly dateRange: Summaries;
}

/** The latest first, with their dates as people read them. */
const prepared = (summaries: Summaries) =>
  [...summaries]
    .sort((a, b) => (a.date < b.date ? 1 : a.date > b.date ? -1 : 0))
    .map((summary) => ({ ...summary, date: getTime(summary.date, DATE_TIME_ZONE_FORMAT) }));

const minutesOf = ({ minute_usages }: UsageSummary, isPremium: boolean) =>
  sumBy([...minute_usages], ({ billing_group, minutes }) =>
    Boolean(billing_group) === isPremium ? minutes : 0,
  );

/** What an account's meetings have used: in the current billing cycle, and in days that somebody has chosen. */
class UsageSummaries extends Store<State> {
  protected override handlers = this.handle({
    // The answer is the whole list: a meeting that is no longer in it is gone.
    RECEIVE_USAGE_SUMMARIES: (state, { usageSummaries }) => {
      state.loaded = true;
      state.current = prepared(usageSummaries) as never;
    },
    RECEIVE_DATE_RANGE_USAGE_SUMMARIES: (state, { dateRangeUsageSummaries }) => {
      state.dateRange = prepared(dateRangeUsageSummaries) as never;
    },
    RECEIVE_USAGE_SUMMARIES_ERROR: (_, __, emit) => emit('ERROR'),
    RECEIVE_DATE_RANGE_USAGE_SUMMARIES_ERROR: (_, __, emit) => emit('ERROR'),
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state, NONE),
  });

  loaded = () => this.state.loaded;
  getCurrentBillingCycleUsageSummaries = (): Summaries => used(this.state.current);
  getDateRangeUsageSummaries = (): Summaries => used(this.state.dateRange);

  getFreeMinutes = (summary: UsageSummary) => minutesOf(summary, false);
  getPremiumMinutes = (summary: UsageSummary) => minutesOf(summary, true);
  getTotalFreeMinutes = (summaries: Summaries) => sumBy([...summaries], this.getFreeMinutes);
  getTotalPremiumMinutes = (summaries: Summaries) => sumBy([...summaries], this.getPremiumMinutes);

  /** The minutes of one meeting that a plan's included premium minutes cover. */
  getTotalConferenceUsagePremiumMinutes = (groups: Groups, { minute_usages }: UsageSummary): number =>
    sumBy([...minute_usages], ({ billing_group, minutes }) =>
      billing_group
        ? minutes *
          groups.filter((group) => group.free_usage > 0 && group.billing_group === billing_group).length
        : 0,
    );
  /** The same of all meetings of the current cycle. */
  getCurrentBillingCycleTotalBillingGroupPremiumMinutes = (groups: Groups): number =>
    sumBy([...this.state.current], (summary) => this.getTotalConferenceUsagePremiumMinutes(groups, summary));
  getPercentageOfPremiumMinutesUsed = (used: number, total: number) => (used / total) * 100;
}

const NONE: State = { loaded: false, current: [], dateRange: [] };

const known = new WeakMap<Summaries, Summaries>();
/** Summaries that have any minutes: the same list until it changes. */
function used(summaries: Summaries): Summaries {
  const held = known.get(summaries);
  if (held) return held;
  const found = summaries.filter(({ minute_usages }) => minute_usages.some(({ minutes }) => minutes > 0));
  known.set(summaries, found);
  return found;
}

export const UsageSummariesStore = new UsageSummaries(NONE);
