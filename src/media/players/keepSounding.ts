import { whenSeen } from './whenSeen';

/**
 * Phones interrupt a page's sound for a call or another app, and may leave it silent afterwards. With this it goes on,
 * for as long as it is wanted.
 */
export function keepSounding(context: AudioContext, isWanted: () => boolean): void {
  const goOn = () => {
    if (isWanted() && context.state !== 'running') void context.resume().catch(() => undefined);
  };
  // during the interruption itself it is "interrupted"
  context.onstatechange = () => {
    if (context.state === 'suspended') goOn();
  };
  whenSeen(goOn);
}
