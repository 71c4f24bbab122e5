import { deviceClock } from '@/core/formats/deviceZone';

const held = new Map<string, unknown>();

/** A formatter of the browser's: making one takes far longer than using it, so each is made once. */
export function formatter<F, O>(Kind: new (locale: string, form?: O) => F, locale: string, form?: O): F {
  const clock = Object.is(Kind, Intl.DateTimeFormat) && deviceClock();
  const key = `${Kind.name} ${locale} ${JSON.stringify(form)} ${clock}`;
  if (!held.has(key)) held.set(key, new Kind(locale, form));
  return held.get(key) as F;
}
