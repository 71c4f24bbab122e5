import { type ReactNode, useEffect, useRef } from 'react';
import { Navigate, Route, Routes, type To, useLocation } from 'react-router';
import { PageBack } from '@/ui/frames/PlaceList';
import { scrollToTop } from '@/ui/layout/scrolling';
import { useWideLayout } from '@/ui/layout/useWideLayout';
import { useMessage } from '@/ui/text';
import { allPlaces, type ConsolePlace, type ConsolePlaces, isListed, isThere, labelOf } from './ConsolePlace';
import { isMenuPage } from './isMenuPage';
import { useConditions } from './useConditions';

type Props = {
  places: ConsolePlaces;
  /** Where a place of this area stands. */
  addressOf: (path: string) => To;
  /** What the way back to the menu says on a phone. */
  name: ReactNode;
};

/** Shows the place of the address; all others lead to where the area begins, or on a phone to the menu. */
export function ConsoleArea({ places, addressOf, name }: Props) {
  const { pathname } = useLocation();
  const isWide = useWideLayout();
  const open = useConditions(() => allPlaces(places).filter(isThere));
  const screens = open.filter((place) => place.Screen && isListed(place));
  const start = screens.find(({ isStart }) => isStart) ?? screens[0];
  if (!isWide && isMenuPage(pathname)) return null;
  return (
    <>
      <PageBack to={addressOf('')}>
        <span className="desk__back">{name}</span>
      </PageBack>
      <Routes>
        {open.map((place) => (
          <Route
            key={place.path}
            path={`${place.path.slice(1)}/*`}
            element={<PlaceScreen key={place.path} place={place} addressOf={addressOf} />}
          />
        ))}
        <Route path="*" element={<Navigate replace to={addressOf(start?.path ?? '')} />} />
      </Routes>
    </>
  );
}

function PlaceScreen({ place, addressOf }: Pick<Props, 'addressOf'> & { place: ConsolePlace }) {
  const say = useMessage();
  const section = useRef<HTMLElement>(null);
  const { Screen, parts = [] } = place;
  const [label, firstPart] = useConditions(() => [labelOf(place), parts.find(isListed)?.path] as const);
  useEffect(() => {
    scrollToTop();
    // The menu that had the focus is gone.
    if (document.activeElement === document.body) section.current?.focus({ preventScroll: true });
  }, []);
  if (!Screen) return <Navigate replace to={addressOf(firstPart ?? '')} />;
  return (
    <section ref={section} className="desk__place" aria-label={say(label)} tabIndex={-1}>
      <title>{say(label)}</title>
      <Screen />
    </section>
  );
}
