import { Platform } from '@/core/platform';
import { DashboardActions } from '@/session/dashboard';
import { IconButton } from '@/ui/button/IconButton';
import { useMessage } from '@/ui/text';

/** On a phone, one step back to the list of rooms. */
export function SidebarToggle() {
  const say = useMessage();
  if (Platform.getLayout() !== 'full') return null;
  return (
    <IconButton
      className="team-chat__sidebar-toggle on-phone"
      icon="chevron-left"
      label={say('dashboard.chat.chat_room_header.sidebar_toggle')}
      onClick={() => DashboardActions.toggleSidebar()}
    />
  );
}
