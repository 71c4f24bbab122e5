import type { ComponentType } from 'react';
import { type DispatchToken, Emitter, type StoreEvents } from '@/core/dispatcher';

/** What may take the stage from the people; the first one that is on has it. */
const PRESENTATION_KINDS = ['document', 'mediaFile', 'whiteboard'] as const;
export type PresentationKind = (typeof PRESENTATION_KINDS)[number];

/** What is on the stage gets to know who looks at it. */
export interface PresentationProps {
  /** The colour of the room's bars: "dark", or nothing. */
  readonly navbarColor?: string;
  /** May draw on it. */
  readonly canContribute: boolean;
  /** May turn its pages. */
  readonly canPaginate: boolean;
}

export interface Presentation {
  readonly store: Pick<Emitter<StoreEvents>, 'listen'> & { readonly dispatchToken: DispatchToken };
  isActive(): boolean;
  /** Who shows it, where it is one person's. */
  getPresenterId?(): number | undefined;
  /** The id of the drive's file that is shown, and how that ends. */
  getFileId?(): number | undefined;
  stop?(): void;
  /** What the stage shows; a large one comes late (`late`). Without it the stage goes on showing a person. */
  readonly Content?: ComponentType<PresentationProps>;
}

/**
 * Everything that can be presented in the meeting. Whoever adds a kind hands it in, once (`meeting/documents`):
 * the layout, the stage and the bars follow by themselves.
 */
class PresentationList extends Emitter<StoreEvents> {
  readonly #held = new Map<PresentationKind, Presentation>();

  add(kind: PresentationKind, presentation: Presentation): void {
    this.#held.set(kind, presentation);
    presentation.store.listen('CHANGE', () => this.emit('CHANGE'));
  }

  getStores(): readonly { readonly dispatchToken: DispatchToken }[] {
    return [...this.#held.values()].map(({ store }) => store);
  }

  /** What has the stage, if it isn't a person. */
  getActive(): PresentationKind | undefined {
    return PRESENTATION_KINDS.find((kind) => this.isActive(kind));
  }
  isActive(kind: PresentationKind): boolean {
    return this.#held.get(kind)?.isActive() ?? false;
  }
  getPresenterId(kind: PresentationKind): number | undefined {
    return this.#held.get(kind)?.getPresenterId?.();
  }
  getFileId(kind: PresentationKind): number | undefined {
    return this.#held.get(kind)?.getFileId?.();
  }
  stop(kind: PresentationKind): void {
    this.#held.get(kind)?.stop?.();
  }
  getContent(kind: PresentationKind | undefined): Presentation['Content'] {
    return kind && this.#held.get(kind)?.Content;
  }
}

export const Presentations = new PresentationList();
