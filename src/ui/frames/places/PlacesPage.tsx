import { Navigate, Outlet, Route, Routes } from 'react-router';
import type { MessageId } from '@/locales';
import { NotOffered } from '../../error/NotOffered';
import { usePhoneLayout } from '../../layout/usePhoneLayout';
import { Text, useMessage } from '../../text';
import { Page, PageHead } from '../Page';
import { PageBack } from '../PlaceList';
import type { PlaceGroups } from './Place';
import { PlaceFrame } from './PlaceFrame';
import { PlaceMenu } from './PlaceMenu';
import { usePlaces } from './usePlaces';
import './places.css';

type Props = {
  /** The page's address, up to the segment of a place. */
  root: string;
  places: PlaceGroups;
  /** What the page is called, and the way back to its menu on a phone. */
  title: MessageId;
  back?: MessageId;
  /** What the menu is, for those who hear it. */
  menuLabel: MessageId;
};

/**
 * A page with many places: a menu, and the place of the address. Narrow windows show one or the other. It stands on a
 * route that ends in a star:
 *
 *   <Route path="settings/*" element={<PlacesPage root={Paths.SETTINGS} places={SETTINGS_PLACES} … />} />
 */
export function PlacesPage({ root, places, title, back = title, menuLabel }: Props) {
  const say = useMessage();
  const open = usePlaces(places, ({ isThere }) => isThere?.() ?? true);
  // The menu and a place stand side by side where there is room, else one after the other.
  const isWide = !usePhoneLayout();
  const menu = <PlaceMenu root={root} places={places} label={menuLabel} />;
  const all = (
    <Page kind="full" className="all-places">
      <title>{say(title)}</title>
      <PageHead title={<Text id={title} />} />
      {menu}
    </Page>
  );
  const one = (
    <Page kind="nav">
      <PageBack to={root}>
        <Text id={back} />
      </PageBack>
      {menu}
      <Outlet />
    </Page>
  );
  return (
    <Routes>
      <Route index element={isWide ? <Navigate replace to={open[0]?.segment ?? '.'} /> : all} />
      <Route element={one}>
        {open.map((place) => (
          <Route
            key={place.segment}
            path={`${place.segment}/*`}
            element={<PlaceFrame key={place.segment} {...place} />}
          />
        ))}
        {/* a place that this person hasn't, or not yet */}
        {places.flat().map(({ segment }) => (
          <Route key={segment} path={`${segment}/*`} element={<NotOffered />} />
        ))}
      </Route>
      <Route path="*" element={<Navigate replace to={root} />} />
    </Routes>
  );
}
