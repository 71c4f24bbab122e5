import { createContext, type ReactNode, useContext, useId } from 'react';

/** The id of the element that names what the buttons inside are about. */
export const AboutContext = createContext<string | undefined>(undefined);

/**
 * Ten lines with a button "Call" each: whoever goes from button to button hears whose each is. The element with the id
 * given names what the buttons inside are about.
 *
 *   <About>{(name) => <li><b id={name}>Ada Blom</b> <IconButton … /></li>}</About>
 */
export function About({ children }: { children: (nameId: string) => ReactNode }) {
  const id = useId();
  return <AboutContext value={id}>{children(id)}</AboutContext>;
}

/** What a button puts on itself for it. */
export const useAbout = () => ({ 'aria-describedby': useContext(AboutContext) });
