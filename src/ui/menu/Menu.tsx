import type { KeyboardEvent, ReactNode } from 'react';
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

const ROW = 5;
const SIGN_STEPS: Readonly<Record<string, number>> = {
  ArrowRight: 1,
  ArrowLeft: -1,
  ArrowDown: ROW,
  ArrowUp: -ROW,
};

/** In rows of signs the arrows lead where they point. */
function walkSigns(event: KeyboardEvent<HTMLElement>): void {
  const step = SIGN_STEPS[event.key];
  if (step === undefined) return;
  event.preventDefault();
  event.stopPropagation();
  const signs = [...event.currentTarget.querySelectorAll<HTMLElement>('.menu__item')];
  signs[signs.indexOf(event.target as HTMLElement) + step]?.focus();
}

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
      <div onKeyDownCapture={kind === 'signs' ? walkSigns : undefined}>
        {routed ? <ClientLinks>{menu}</ClientLinks> : menu}
      </div>
    </Popover>
  );
}
