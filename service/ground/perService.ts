import type { Service } from './service';

type Known = Pick<Service, 'cable'>;

/**
 * An area's own state, for functions beside its `start`: `const pages = perService(() => new Map())`, then
 * `pages(service)`. Each running service has its own, so that two in one process don't mix. It begins when it is first
 * asked for, and ends with the service: what must last belongs in `data` or in a table.
 */
export function perService<State, Used extends Known = Known>(begin: (service: Used) => State) {
  const states = new WeakMap<Service['cable'], State>();
  return (service: Used): State => {
    const held = states.get(service.cable);
    if (held !== undefined) return held;
    const state = begin(service);
    states.set(service.cable, state);
    return state;
  };
}
