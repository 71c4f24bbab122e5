import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { headingsOfScreen, isCovered, ready } from './startOfScreen';
import { useNearFocus } from './useNearFocus';

/** Whatever closes puts the focus back by itself within this time. */
const OTHERS_MS = 60;
/** How long a screen may take to come. */
const SCREEN_MS = 10_000;
/** Long enough for what reads aloud to take it in; afterwards the heading stands in its place alone. */
const KEPT_MS = 3_000;
const DEEDS = ['keydown', 'pointerdown', 'click'] as const;

/** Whoever already is at a place of the new screen, answers a question above it, or still writes, stays there. */
function isPlaced({ activeElement: at }: Document): boolean {
  if (at?.matches('input, textarea, select, [contenteditable]')) return true;
  return Boolean(at?.closest('main, [role="dialog"], [role="alertdialog"]') && !at.closest('nav, a'));
}

const wordsOf = (heading: HTMLElement) => heading.textContent;

/**
 * Says that another screen has come, as a browser does with another page. The focus goes from the link to the new
 * heading, which is read aloud; where the screen itself has taken the focus, to a field for instance, the heading is
 * said besides. Under unchanged headings only a part has changed: there one goes on among the tabs.
 */
export function ScreenVoice() {
  useNearFocus();
  const { pathname } = useLocation();
  const [said, say] = useState('');
  const shown = useRef({ pathname, headings: [] as readonly string[], deeds: 0 });

  useEffect(() => {
    const remember = () => {
      shown.current.headings = headingsOfScreen().map(wordsOf);
      shown.current.deeds++;
    };
    for (const deed of DEEDS) window.addEventListener(deed, remember, true);
    return () => {
      for (const deed of DEEDS) window.removeEventListener(deed, remember, true);
    };
  }, []);

  // before anybody can do something on the new screen
  useLayoutEffect(() => {
    const last = shown.current;
    if (last.pathname === pathname) return undefined;
    last.pathname = pathname;
    const { headings: before } = last;
    const end = Date.now() + SCREEN_MS;
    let deeds: number | undefined;
    let from = document.activeElement;
    const timer = setInterval(() => {
      // a menu that closed has put the focus back; whoever is at another place of the screen itself went there
      if (deeds === undefined && !document.activeElement?.closest('main')) from = document.activeElement;
      deeds ??= last.deeds;
      const headings = headingsOfScreen();
      // the menu that led here may still cover it
      const news = headings.find(
        (one) => one.textContent && !before.includes(one.textContent) && !isCovered(one),
      );
      // who goes on meanwhile has found their way
      if (news || last.deeds > deeds || Date.now() > end) clearInterval(timer);
      if (!news || last.deeds > deeds) return;
      last.headings = headings.map(wordsOf);
      // what reads aloud moves the focus without a key
      const hasGoneOn = ![from, document.body].includes(document.activeElement);
      if (!hasGoneOn && !isPlaced(document)) {
        if (document.hasFocus()) ready(news).focus({ preventScroll: true });
      } else if (document.activeElement !== news) say(news.textContent);
    }, OTHERS_MS);
    return () => clearInterval(timer);
  }, [pathname]);

  useEffect(() => {
    if (!said) return undefined;
    const timer = setTimeout(say, KEPT_MS, '');
    return () => clearTimeout(timer);
  }, [said]);
  return (
    <p className="unseen fs-exclude" role="status">
      {said}
    </p>
  );
}
