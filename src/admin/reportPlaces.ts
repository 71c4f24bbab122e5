/*
 * Describes the console's reports as places, with a path, a label, conditions and a screen, and
 * gathers them into two lists under the same /reports path. One list serves an open company, the
 * other the view over all companies. Most places are single objects that stand in both lists, so a
 * change to one of those shows in both. The screens are given as functions around a dynamic
 * import, so a report's code is loaded when its function runs and not along with this module.
 */
import { latePanel } from '@/ui/frames/places';
import { hasFeature, isReseller, isResellerOrBills, never } from './conditions';
import type { ConsolePlace } from './frame/ConsolePlace';
import { freshPanel } from './reports/freshPanel';

/**
 * A function rather than a fixed text, so the condition is asked whenever the label is read and
 * not once as the module loads.
 */
const reportsLabel = () => (isResellerOrBills() ? 'sidebar.reports' : 'sidebar.reports_only');

/**
 * This place and the two number summaries below stand in resellerReports alone, as they have no
 * part in an open company's list.
 */
const planSummary: ConsolePlace = {
  path: '/reports/plan-summary',
  label: 'reports.list.plan_summary',
  isThere: isReseller,
  Screen: freshPanel(async () => (await import('./reports/PlanSummaryReport')).PlanSummaryReport),
};
/**
 * Carries two conditions: isThere for the place itself, and isListed for its entry in the list,
 * which here also hangs on a feature flag.
 */
const numberSummary: ConsolePlace = {
  path: '/reports/dial-in-number-summary',
  label: 'reports.list.dial_in_number_summary',
  isThere: isReseller,
  isListed: hasFeature('FEATURE_FLAG_DIAL_IN_NUMBER_SUMMARY'),
  Screen: freshPanel(
    async () => (await import('./reports/DialInNumberSummaryReport')).DialInNumberSummaryReport,
  ),
};
const numberGroupSummary: ConsolePlace = {
  path: '/reports/dial-in-number-group-summary',
  label: 'reports.list.dial_in_number_group_summary',
  isThere: isReseller,
  Screen: freshPanel(
    async () => (await import('./reports/DialInNumberGroupSummaryReport')).DialInNumberGroupSummaryReport,
  ),
};
/**
 * Has isListed but no isThere, so the condition bears on the entry in the list and not on the
 * address. The usage charges and the transactions do the same.
 */
const invoices: ConsolePlace = {
  path: '/reports/invoices',
  label: 'reports.list.invoices',
  isListed: isResellerOrBills,
  Screen: freshPanel(async () => (await import('./reports/InvoicesReport')).InvoicesReport),
};
const meetingSummaries: ConsolePlace = {
  path: '/reports/meeting-summaries',
  label: 'reports.list.meeting_summaries',
  Screen: freshPanel(async () => (await import('./reports/MeetingSummariesReport')).MeetingSummariesReport),
};
/**
 * Stands in both lists, yet isThere still asks isReseller, so being in companyReports doesn't by
 * itself make it appear there.
 */
const liveMeetings: ConsolePlace = {
  path: '/reports/live-meetings',
  label: 'reports.list.live_meetings',
  isThere: isReseller,
  Screen: freshPanel(async () => (await import('./reports/LiveMeetingsReport')).LiveMeetingsReport),
};
const usageCharges: ConsolePlace = {
  path: '/reports/minute-usage-summaries',
  label: 'reports.list.minute_usage_summaries',
  isListed: isResellerOrBills,
  Screen: freshPanel(async () => (await import('./reports/MinuteUsageReport')).MinuteUsageReport),
};
const callRecords: ConsolePlace = {
  path: '/reports/cdrs',
  label: 'reports.list.cdrs',
  Screen: freshPanel(async () => (await import('./reports/CdrReport')).CdrReport),
};
const transactions: ConsolePlace = {
  path: '/reports/transactions',
  label: 'reports.list.transactions',
  isListed: isResellerOrBills,
  Screen: freshPanel(async () => (await import('./reports/TransactionsReport')).TransactionsReport),
};
/**
 * From here on the screens are wrapped in latePanel, where the reports above use freshPanel; both
 * take a function that resolves to the component.
 */
const storage: ConsolePlace = {
  path: '/reports/storage',
  label: 'reports.list.storage',
  Screen: latePanel(async () => (await import('./storage/StorageReport')).StorageReport),
};
/**
 * The list for all companies holds a spread copy of this with isListed replaced. The copy leaves
 * this object as it is, so the entry stays in an open company's list.
 */
const billingStorage: ConsolePlace = {
  path: '/reports/billing_storage',
  label: 'reports.list.billing_storage',
  Screen: latePanel(async () => (await import('./storage/BillingStorageReport')).BillingStorageReport),
};
const exports: ConsolePlace = {
  path: '/reports/exported-csvs',
  label: 'reports.list.export_csv',
  Screen: latePanel(async () => (await import('./exports/CsvExportsReport')).CsvExportsReport),
};

/** In an open company. */
export const companyReports: ConsolePlace = {
  path: '/reports',
  label: reportsLabel,
  parts: [
    invoices,
    meetingSummaries,
    liveMeetings,
    usageCharges,
    callRecords,
    transactions,
    storage,
    billingStorage,
    exports,
  ],
};

/** About all companies. */
export const resellerReports: ConsolePlace = {
  path: '/reports',
  label: reportsLabel,
  parts: [
    planSummary,
    numberSummary,
    numberGroupSummary,
    invoices,
    meetingSummaries,
    liveMeetings,
    usageCharges,
    callRecords,
    transactions,
    storage,
    // People look at it for one company; the address holds for all of them too.
    { ...billingStorage, isListed: never },
    exports,
  ],
};
