import type { ComponentType } from 'react';
import type { SidebarTab } from '@/core/constants';
import { Emitter, type StoreEvents } from '@/core/dispatcher';

export interface SidePanel {
  /** What the panel shows; a large one comes late (`late`). */
  readonly Content: ComponentType;
  /** Where the answers to the questions below come from. */
  readonly store?: Pick<Emitter<StoreEvents>, 'listen'>;
  /** What the viewer hasn't seen in it yet: a number, or true for a mark alone. */
  getNews?(): number | boolean;
  /** False while there is nothing in it for those who can't add to it. */
  isFilled?(): boolean;
}

/**
 * The panels that can stand beside the stage. Whoever builds one hands it in, once: its button, its shortcut and its
 * place in the menu follow by themselves.
 */
class SidePanelList extends Emitter<StoreEvents> {
  readonly #held = new Map<SidebarTab, SidePanel>();

  add(tab: SidebarTab, panel: SidePanel): void {
    this.#held.set(tab, panel);
    panel.store?.listen('CHANGE', () => this.emit('CHANGE'));
    this.emit('CHANGE');
  }
  get = (tab: SidebarTab | undefined): SidePanel | undefined => tab && this.#held.get(tab);
}

export const SidePanels = new SidePanelList();
