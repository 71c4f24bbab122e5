export { CallHeader } from './CallHeader';
export { CallVolume } from './CallVolume';
export { ObserverBar } from './ObserverBar';
