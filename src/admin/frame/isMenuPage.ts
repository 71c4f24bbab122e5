/** The addresses of the console itself, and of a company in it: there the menu is the page, where there is no room for both. */
export const isMenuPage = (pathname: string) => /^\/(super-)?admin(\/company)?\/*$/.test(pathname);

/** Whether an address shows one company. */
export const isCompanyArea = (pathname: string) => /^\/(super-)?admin\/company(\/|$)/.test(pathname);
