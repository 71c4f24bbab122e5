import { useEffect, useSyncExternalStore } from 'react';
import { Navigate, Outlet, Route, Routes } from 'react-router';
import { Paths } from '@/core/constants';
import { MediaDeviceActions } from '@/media/devices/MediaDeviceActions';
import { Page, PageHead } from '@/ui/frames/Page';
import { PageBack } from '@/ui/frames/PlaceList';
import { Text, useMessage } from '@/ui/text';
import { SettingsPanelFrame } from './SettingsPanelFrame';
import { SettingsSidebar } from './SettingsSidebar';
import { usePanels } from './usePanels';
import './settings.css';

/** From here on the list and a panel stand side by side, as the page's own style sheet has it. */
const wide = window.matchMedia('(min-width: 861px)');
const isWide = () => wide.matches;
function followWidth(redraw: () => void) {
  wide.addEventListener('change', redraw);
  return () => wide.removeEventListener('change', redraw);
}

function AllSettings() {
  const say = useMessage();
  return (
    <Page kind="narrow" className="settings__all">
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
  const hasRoom = useSyncExternalStore(followWidth, isWide);
  useEffect(() => {
    void MediaDeviceActions.subscribe();
    return () => void MediaDeviceActions.unsubscribe();
  }, []);
  return (
    <Routes>
      <Route
        index
        element={hasRoom ? <Navigate replace to={panels[0]?.segment ?? '.'} /> : <AllSettings />}
      />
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
