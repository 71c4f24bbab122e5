export { quarterHours } from './quarterHours';
export { TimeOfDaySelect } from './TimeOfDaySelect';
