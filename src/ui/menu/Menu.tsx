import type { ReactNode } from 'react';
import { RouterProvider } from 'react-aria-components';
import { Menu as AriaMenu } from 'react-aria-components/Menu';
import { useHref, useInRouterContext, useNavigate } from 'react-router';
import { classes } from '../classes';
import { useAnchor } from '../popover/AnchorContext';
import { Popover } from '../popover/Popover';
import './menu.css';

type Props = {
  /** Its name; without one the trigger's name is taken. */
  'aria-label'?: string;
  /** "signs" lays out emoji in rows of five. */
  kind?: 'signs';
  className?: string;
  onClose?: () => void;
  /** `MenuItem`, `MenuSection`, `MenuLine`. */
  children?: ReactNode;
};

/** Lets links in the menu open inside the client. */
function ClientLinks({ children }: { children: ReactNode }) {
  const navigate = useNavigate();
  return (
    <RouterProvider navigate={(path) => void navigate(path)} useHref={useHref}>
      {children}
    </RouterProvider>
  );
}

/** What a trigger offers: arrow keys, first letters and Escape work. Stands in a `PopoverAnchor`. */
export function Menu({ kind, className, onClose, children, ...rest }: Props) {
  const anchor = useAnchor();
  const routed = useInRouterContext();
  const close = () => {
    anchor?.close();
    onClose?.();
  };
  const menu = (
    <AriaMenu
      autoFocus="first"
      onClose={close}
      className={classes('menu', kind && `menu--${kind}`, className)}
      aria-labelledby={rest['aria-label'] ? undefined : anchor?.triggerId}
      {...rest}
    >
      {children}
    </AriaMenu>
  );
  return (
    <Popover size="auto" onClose={onClose} {...rest}>
      {routed ? <ClientLinks>{menu}</ClientLinks> : menu}
    </Popover>
  );
}
