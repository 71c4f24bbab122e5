import { useEffect, useSyncExternalStore } from 'react';
import { Navigate, Outlet, Route, Routes } from 'react-router';
import { Paths } from '@/core/constants';
import { MediaDeviceActions } from '@/media/devices';
import { Page, PageHead } from '@/ui/frames/Page';
import { PageBack } from '@/ui/frames/PlaceList';
import { PHONE_LAYOUT } from '@/ui/layout/breakpoints';
import { Text, useMessage } from '@/ui/text';
import { SettingsPanelFrame } from './SettingsPanelFrame';
import { SettingsSidebar } from './SettingsSidebar';
import { usePanels } from './usePanels';
import './settings.css';

/** The list and a panel stand side by side where there is room, else one after the other. */
const phone = window.matchMedia(PHONE_LAYOUT);
const hasTwoColumns = () => !phone.matches;
function followWidth(redraw: () => void) {
  phone.addEventListener('change', redraw);
  return () => phone.removeEventListener('change', redraw);
}

function AllSettings() {
  const say = useMessage();
  return (
    <Page kind="full" className="settings__all">
      <title>{say('settings.sidebar.title')}</title>
      <PageHead title={<Text id="settings.sidebar.title" />} />
      <SettingsSidebar />
    </Page>
  );
}

const OneSetting = () => (
  <Page kind="nav">
    <PageBack to={Paths.SETTINGS}>
      <Text id="dashboard.navbar.button.settings" />
    </PageBack>
    <SettingsSidebar />
    <Outlet />
  </Page>
);

/** What people set for themselves and their meetings. Narrow windows show the list, or one panel. */
export function SettingsPage() {
  const panels = usePanels(({ isThere }) => isThere?.() ?? true);
  const isWide = useSyncExternalStore(followWidth, hasTwoColumns);
  useEffect(() => {
    void MediaDeviceActions.subscribe();
    return () => void MediaDeviceActions.unsubscribe();
  }, []);
  return (
    <Routes>
      <Route index element={isWide ? <Navigate replace to={panels[0]?.segment ?? '.'} /> : <AllSettings />} />
      <Route element={<OneSetting />}>
        {panels.map((panel) => (
          <Route
            key={panel.segment}
            path={`${panel.segment}/*`}
            element={<SettingsPanelFrame key={panel.segment} {...panel} />}
          />
        ))}
        <Route path="*" element={null} />
      </Route>
    </Routes>
  );
}
