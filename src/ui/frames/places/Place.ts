import type { ComponentType } from 'react';
import type { MessageId } from '@/locales';

/** A text, or one of several, by what is switched on. */
export type PlaceText = MessageId | (() => MessageId);

/** One place of a page that has many: what the menu calls it, its address, what it shows. */
export interface Place {
  /** The last part of the address. */
  readonly segment: string;
  /** What the menu calls it, and what stands above it. */
  readonly label: PlaceText;
  readonly title: PlaceText;
  /** Whether the menu names it, and whether its address shows it: always, unless a condition says otherwise. */
  readonly isListed?: () => boolean;
  readonly isThere?: () => boolean;
  /** Takes the whole width beside the menu, as tables want it. Forms are no wider than one reads well. */
  readonly isWide?: boolean;
  readonly Panel: ComponentType;
}

/** In the menu's order; the first of each group gives the group its name. */
export type PlaceGroups = readonly (readonly Place[])[];
