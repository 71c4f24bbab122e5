export { AppLaunchGate } from './AppLaunchGate';
