/*
 * Turns the grouped panels into a list of links, leaving out panels that don't apply and groups
 * that end up empty.
 */
import { Paths } from '@/core/constants';
import { PlaceList } from '@/ui/frames/PlaceList';
import { Text, useMessage } from '@/ui/text';
import { type PanelText, SETTINGS_PANELS } from './settingsPanels';
import { usePanels, usePanelText } from './usePanels';

/**
 * A component of its own because usePanelText is a hook and can't be called inside the map below.
 */
const PlaceName = ({ label }: { label: PanelText }) => <Text id={usePanelText(label)} />;

/** The list of all that can be set. */
export function SettingsSidebar() {
  const say = useMessage();
  // A panel without one of these tests passes it.
  const listed = usePanels(({ isThere, isListed }) => (isThere?.() ?? true) && (isListed?.() ?? true));
  const groups = SETTINGS_PANELS.map((group) =>
    group
      .filter((panel) => listed.includes(panel))
      .map(({ segment, label }) => ({
        to: `${Paths.SETTINGS}/${segment}`,
        name: <PlaceName label={label} />,
      })),
  );
  return (
    <PlaceList
      label={say('aria-label.general_settings.menu')}
      groups={groups.filter((places) => places.length)}
    />
  );
}
