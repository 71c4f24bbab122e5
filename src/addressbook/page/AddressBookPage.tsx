/*
 * Loads the contacts and the groups, then routes between the screens of the address book.
 * AddressBookPage decides whether to wait: with both stores filled it draws the places at once,
 * otherwise DataFetcher holds them back behind the loading screen. Places picks a frame by the
 * platform's layout, and the nested routes put the lists, the forms and the import into its
 * outlet.
 */
import { useEffect, useState } from 'react';
import { Navigate, Outlet, Route, Routes } from 'react-router';
import { Platform } from '@/core/platform';
import { DataFetcher } from '@/ui/data/DataFetcher';
import { Page, PageHead } from '@/ui/frames/Page';
import { PageBack } from '@/ui/frames/PlaceList';
import { usePhoneLayout } from '@/ui/layout/usePhoneLayout';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { Text, useMessage } from '@/ui/text';
import { ContactActions } from '../contacts/ContactActions';
import { ContactStore } from '../contacts/ContactStore';
import { GroupActions } from '../groups/GroupActions';
import { GroupStore } from '../groups/GroupStore';
import { AddressBookMenu } from './AddressBookMenu';
import { addresses } from './addresses';
import { GroupForm } from './GroupForm';
import { ImportContacts } from './ImportContacts';
import { People } from './People';
import './address-book.css';

const fetchAll = () => Promise.all([ContactActions.getAll(), GroupActions.getAll()]);
const waitForEvents = [
  { store: ContactStore, event: 'CHANGE' },
  { store: GroupStore, event: 'CHANGE' },
] as const;

/** The address book: lists and groups of people, their details, and how more of them come in. */
export function AddressBookPage() {
  // Held in state to keep its first answer. Read on each render, it would turn true once the first
  // fetch has filled the stores; that would swap DataFetcher for a newly mounted Places and set
  // off a second fetch in the effect.
  const [wasThere] = useState(() => ContactStore.loaded() && GroupStore.loaded());
  useEffect(() => {
    // What is there is shown at once, and brought up to date meanwhile.
    if (wasThere) void fetchAll();
  }, [wasThere]);
  if (wasThere) return <Places />;
  return (
    <DataFetcher fetchAction={fetchAll} waitForEvents={waitForEvents} LoadingView={LoadingScreen}>
      <Places />
    </DataFetcher>
  );
}

function Places() {
  const say = useMessage();
  const isNarrow = usePhoneLayout();
  // A page around this one may want only one of the two columns.
  const layout = Platform.getLayout();
  if (layout === 'none') return null;
  // False in the 'main' layout, where the menu stands elsewhere or nowhere: the frame then has no
  // way back to the lists, and the `lists` route is left out too.
  const menu = layout !== 'main' && <AddressBookMenu />;
  const frame = (
    <Page kind={menu ? 'nav' : 'full'} className="address-book">
      <title>{say('address_book.title')}</title>
      {menu && (
        <PageBack to={addresses.lists}>
          <Text id="address_book.title" />
        </PageBack>
      )}
      {menu}
      <div>
        <Outlet />
      </div>
    </Page>
  );
  // Returns before the routes, so in this layout no address is redirected and no screen is drawn
  // beside the menu.
  if (layout === 'list')
    return (
      <Page kind="full" className="address-book">
        {menu}
      </Page>
    );
  // An address that fits no route leads to the list of everybody and replaces its entry in the
  // history. That goes for `lists` too when the layout isn't a phone's.
  return (
    <Routes>
      <Route element={frame}>
        <Route path="contacts/import" element={<ImportContacts />} />
        <Route path="group/create" element={<GroupForm key="new" />} />
        <Route path="group/edit/:id" element={<GroupForm />} />
        {['contacts', 'contacts/:id', 'type/:type', 'group/:id'].map((path) => (
          <Route key="people" path={path} element={<People />} />
        ))}
      </Route>
      {isNarrow && menu && (
        <Route
          path="lists"
          element={
            <Page kind="full" className="address-book">
              <PageHead title={<Text id="address_book.title" />} />
              {menu}
            </Page>
          }
        />
      )}
      <Route path="*" element={<Navigate replace to={addresses.all} />} />
    </Routes>
  );
}
