import type { KeyboardEvent, ReactNode } from 'react';
import { RouterProvider } from 'react-aria-components';
import { Menu as AriaMenu } from 'react-aria-components/Menu';
import { useHref, useInRouterContext, useNavigate } from 'react-router';
import { classes } from '../classes';
import { useAnchor } from '../popover/AnchorContext';
import { PopoverWindow } from '../popover/PopoverWindow';
import type { MenuProps } from './Menu';
import { MenuParts } from './MenuParts';
import * as parts from './parts';
import './menu.css';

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

/** What a `Menu` is once its code has come. */
export function MenuWindow({ kind, className, onClose, children, ...rest }: MenuProps) {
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
      <MenuParts value={parts}>{children}</MenuParts>
    </AriaMenu>
  );
  return (
    <PopoverWindow size="auto" onClose={onClose} {...rest}>
      <div onKeyDownCapture={kind === 'signs' ? walkSigns : undefined}>
        {routed ? <ClientLinks>{menu}</ClientLinks> : menu}
      </div>
    </PopoverWindow>
  );
}
