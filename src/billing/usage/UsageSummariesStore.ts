import { sumBy } from 'es-toolkit';
import { type Nothing, Store } from '@/core/dispatcher';

/** The minutes of one meeting: free ones, or premium ones under the group that prices them. */
export interface UsageSummary {
  readonly date: string;
  readonly conference_subject: string;
  readonly minute_usages: readonly { readonly billing_group?: number | null; readonly minutes: number }[];
}

/** What a plan includes of the minutes of one group. */
export interface PlanBillingGroup {
  readonly billing_group: number | null;
  readonly free_usage: number;
  readonly rate: number;
}
type Groups = readonly PlanBillingGroup[];

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_USAGE_SUMMARIES: { usageSummaries: readonly UsageSummary[] };
    RECEIVE_USAGE_SUMMARIES_ERROR: Nothing;
  }
}

interface State {
  readonly current: readonly UsageSummary[];
}

/** What the meetings of the current billing cycle have used. */
class UsageSummaries extends Store<State> {
  protected override handlers = this.handle({
    RECEIVE_USAGE_SUMMARIES: (state, { usageSummaries }) => {
      state.current = usageSummaries as State['current'] as never;
    },
    RECEIVE_USAGE_SUMMARIES_ERROR: (_, __, emit) => emit('ERROR'),
    ACCOUNT_SIGN_OUT: (state) => {
      state.current = [];
    },
  });

  /** The minutes of one meeting that a plan's included premium minutes cover. */
  getTotalConferenceUsagePremiumMinutes = (groups: Groups, { minute_usages }: UsageSummary): number =>
    sumBy(minute_usages, ({ billing_group, minutes }) =>
      billing_group
        ? minutes *
          groups.filter((group) => group.free_usage > 0 && group.billing_group === billing_group).length
        : 0,
    );
  /** The same of all meetings of the current cycle. */
  getCurrentBillingCycleTotalBillingGroupPremiumMinutes = (groups: Groups): number =>
    sumBy([...this.state.current], (summary) => this.getTotalConferenceUsagePremiumMinutes(groups, summary));
}

export const UsageSummariesStore = new UsageSummaries({ current: [] });
