export { CallSummaryPage } from './page/CallSummaryPage';
