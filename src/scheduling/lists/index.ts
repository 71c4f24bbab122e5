export { MonthSteps } from './MonthSteps';
export { PastConferences } from './PastConferences';
export { PastSearch } from './PastSearch';
export { UpcomingConferencesByMonth } from './UpcomingConferencesByMonth';
export { WebinarsPanel } from './WebinarsPanel';
