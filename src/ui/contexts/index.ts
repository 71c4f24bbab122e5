export { AccountContext, useAccount } from './AccountContext';
export { ContentContainerContext, useContentContainer } from './ContentContainerContext';
export { type HiddenElements, HiddenElementsContext, useHiddenElements } from './HiddenElementsContext';
export { OrganizationContext, useOrganization } from './OrganizationContext';
export { type Popout, PopoutContext, useOwnWindow, usePopout } from './PopoutContext';
export { SessionContext, useSession } from './SessionContext';
export { SiteContext, useSite } from './SiteContext';
export { ThemeContext, type ThemeSwitches, useTheme } from './ThemeContext';
