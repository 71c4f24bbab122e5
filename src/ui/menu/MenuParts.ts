import { type ComponentType, createContext, type ReactNode, useContext } from 'react';
import type { IconName } from '../icon/Icon';

export type MenuItemProps = {
  /** The item's key, where a section holds what is chosen. */
  id?: string;
  icon?: IconName;
  onAction?: () => void;
  /** A route of the client, or an outside address with `target`. */
  href?: string;
  target?: string;
  disabled?: boolean;
  /** False leaves the menu open, for choices of which one may want several. */
  closeOnSelect?: boolean;
  /** A quiet line under the words. */
  note?: ReactNode;
  /** A word or number at the end of the line. */
  end?: ReactNode;
  /** Whether the item ends or destroys something. */
  danger?: boolean;
  /** What the item says, when its content is not plain text. */
  textValue?: string;
  'aria-label'?: string;
  className?: string;
  children: ReactNode;
};

export type MenuSectionProps = {
  title?: ReactNode;
  'aria-label'?: string;
  /** Keys of the items that carry a tick. With it the section is a choice. */
  chosen?: readonly string[];
  /** One of them, or any number. */
  choose?: 'single' | 'multiple';
  onChoose?: (chosen: string[]) => void;
  children: ReactNode;
};

/** What the lines of an open menu are made of: an open menu hands it to them, so that whoever writes one down needs none of its code. */
export const MenuParts = createContext<{
  Item?: ComponentType<MenuItemProps>;
  Section?: ComponentType<MenuSectionProps>;
  Line?: ComponentType;
}>({});
export const useMenuParts = () => useContext(MenuParts);
