import type { SdkLayout } from '@/core/platform';
import { classes } from '../classes';
import './columns.css';

interface Options {
  className: string;
  /** The embedding's layout; only "full" has two columns. */
  sdkLayout?: SdkLayout;
  /** Columns of twelve. */
  sidebarWidth?: number;
  /** Where there is room for one column only, the sidebar is the one shown. */
  sidebarPriority?: boolean;
  /** One of the two columns gives way on narrow windows; else they follow each other. */
  fixedSidebar?: boolean;
}

/** The classes of a page's sidebar and of what stands beside it. */
export function responsiveSidebarClasses({
  className,
  sdkLayout = 'full',
  sidebarWidth = 4,
  sidebarPriority = false,
  fixedSidebar = true,
}: Options): { sidebarClasses: string; mainClasses: string } {
  const full = sdkLayout === 'full';
  const column = (part: string, width: number, hand: string, waits: boolean) =>
    classes(
      `${className}__${part}`,
      `sdk-${sdkLayout}`,
      'column',
      hand,
      full && `column-${width}-lap`,
      full && fixedSidebar && waits && 'visible-lap',
    ) as string;
  return {
    sidebarClasses: column(
      'sidebar',
      sidebarWidth,
      full && !fixedSidebar ? 'column-none-hand' : 'column-12-hand',
      !sidebarPriority,
    ),
    mainClasses: column('main', 12 - sidebarWidth, 'column-12-hand', sidebarPriority),
  };
}
