import type { ComponentType } from 'react';
import type { MessageId } from '@/locales';

/** One screen of the console: its address below the area's, what the menu calls it, what it shows. */
export interface ConsolePlace {
  /** Below "/admin", or below "/admin/company": "/users/departments". Addresses that go on belong to it too. */
  readonly path: string;
  /** What the menu calls it; it names the window as well. It may depend on the site. */
  readonly label: MessageId | (() => MessageId);
  /** The screen: `latePanel(async () => (await import('./x')).X)`. A place without one shows its first part. */
  readonly Screen?: ComponentType;
  /** Whether this person has it on this site: always, unless a condition says otherwise. */
  readonly isThere?: () => boolean;
  /** Whether the menu names it; its address works all the same. */
  readonly isListed?: () => boolean;
  /** Where the area begins, when that isn't the first place of the menu. */
  readonly isStart?: boolean;
  /** What the menu names below it while it, or one of them, is open. */
  readonly parts?: readonly ConsolePlace[];
}

/** In the menu's order; the first of each group gives the group its name. */
export type ConsolePlaces = readonly (readonly ConsolePlace[])[];

export const labelOf = ({ label }: ConsolePlace) => (typeof label === 'function' ? label() : label);
export const isThere = (place: ConsolePlace) => place.isThere?.() ?? true;
export const isListed = (place: ConsolePlace) => isThere(place) && (place.isListed?.() ?? true);

export const allPlaces = (places: ConsolePlaces): readonly ConsolePlace[] =>
  places.flat().flatMap((place) => [place, ...(place.parts ?? [])]);

/** The place that an address below the area belongs to: the one that names most of it. */
export const placeAt = (places: ConsolePlaces, path: string) =>
  allPlaces(places)
    .filter((place) => `${path}/`.startsWith(`${place.path}/`))
    .sort((a, b) => b.path.length - a.path.length)[0];
