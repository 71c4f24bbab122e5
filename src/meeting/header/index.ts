export { CallHeader } from './CallHeader';
export { RunningTime } from './CallInfoTimer';
export { useStartTime } from './CallTimer';
export { CallVolume } from './CallVolume';
export { ObserverBar } from './ObserverBar';
