import { isEqual } from 'es-toolkit';
import { COMMAND_EFFECT_MS } from '@/core/constants';

export interface Followed {
  listen(event: 'CHANGE', listener: () => void): () => void;
}

/**
 * Tells once whether a value becomes another one in time, as the service carries out what it was asked for. Whatever
 * hasn't come by then was refused, or never heard.
 */
export function awaitChange(
  stores: readonly Followed[],
  read: () => unknown,
  onEnd: (hasChanged: boolean) => void,
): void {
  const before = read();
  const end = () => {
    clearTimeout(timer);
    for (const stop of stops) stop();
    onEnd(!isEqual(read(), before));
  };
  const timer = setTimeout(end, COMMAND_EFFECT_MS);
  const stops = stores.map((store) => store.listen('CHANGE', () => isEqual(read(), before) || end()));
}
