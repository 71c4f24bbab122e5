export { CallHeader } from './CallHeader';
export { RunningTime } from './CallInfoTimer';
export { useStartTime } from './CallTimer';
export { CallVolume } from './CallVolume';
export { CompactCallLogo } from './CompactCallLogo';
export { ObserverBar } from './ObserverBar';
