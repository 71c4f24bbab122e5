export { UsagePlanHeaderCell, UsagePlanMinutesCell, UsagePlanTotalCell } from './UsagePlanCells';
export { type PlanBillingGroup, UsageSummariesStore, type UsageSummary } from './UsageSummariesStore';
