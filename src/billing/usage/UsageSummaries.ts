import { dispatch } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { deviceZone } from '@/core/formats/deviceZone';
import { RequestHelper, settle } from '@/core/requests';
import type { UsageSummary } from './UsageSummariesStore';

const PATH = '/usage_summaries/';

/** Counts the questions about other days: a year's answer may come after that of the week chosen since. */
let asked = 0;

/** Asks what the account's meetings have used. The answers go to `UsageSummariesStore`. */
export const UsageSummaries = {
  /** In the current billing cycle. */
  getAll: () =>
    settle(() => RequestHelper.getJSON<UsageSummary[]>(PATH), {
      succeed: (usageSummaries) => dispatch({ type: 'RECEIVE_USAGE_SUMMARIES', usageSummaries }),
      fail: (_, error) => {
        dispatch({ type: 'RECEIVE_USAGE_SUMMARIES_ERROR' });
        errorReporter.sendError('api/UsageSummaries#getAll', error);
      },
    }),

  /** From one day to another, both included, as people write them: "January 31, 2027". */
  getDateRangedUsageSummaries(start_date: string, end_date: string) {
    asked += 1;
    const turn = asked;
    return settle(
      () => RequestHelper.getJSON<UsageSummary[]>(PATH, { start_date, end_date, time_zone: deviceZone() }),
      {
        succeed: (dateRangeUsageSummaries) =>
          turn === asked && dispatch({ type: 'RECEIVE_DATE_RANGE_USAGE_SUMMARIES', dateRangeUsageSummaries }),
        fail: (_, error) => {
          dispatch({ type: 'RECEIVE_DATE_RANGE_USAGE_SUMMARIES_ERROR' });
          errorReporter.sendError('api/UsageSummaries#getDateRangedUsageSummaries', error);
        },
      },
    );
  },
};
