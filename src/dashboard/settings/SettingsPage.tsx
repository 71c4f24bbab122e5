/*
 * Lays out the settings as a list of places under one root path, and keeps a subscription to media
 * devices for as long as the page is mounted.
 */
import { useEffect } from 'react';
import { Paths } from '@/core/constants';
import { MediaDeviceActions } from '@/media/devices';
import { PlacesPage } from '@/ui/frames/places';
import { SETTINGS_PLACES } from './settingsPlaces';
import './settings.css';

/** What people set for themselves and their meetings. */
export function SettingsPage() {
  // Subscribing and unsubscribing are a pair; the empty dependency list ties them to mounting and
  // unmounting.
  useEffect(() => {
    void MediaDeviceActions.subscribe();
    return () => void MediaDeviceActions.unsubscribe();
  }, []);
  return (
    <PlacesPage
      root={Paths.SETTINGS}
      places={SETTINGS_PLACES}
      title="settings.sidebar.title"
      back="dashboard.navbar.button.settings"
      menuLabel="aria-label.general_settings.menu"
    />
  );
}
