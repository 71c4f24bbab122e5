import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { CustomerNotificationStore, CustomerNotifications } from '@/session/customer-notifications';
import { Site } from '@/session/site';
import { NotificationBar } from '../bar/NotificationBar';
import { Text } from '../text';
import './customer-notification-bar.css';

/** Says across the page what all customers should know: maintenance tonight, a disturbance. */
export function CustomerNotificationBar() {
  const notices = useStore(CustomerNotificationStore, CustomerNotificationStore.getNonRemoved);
  const statusPage = useStore(Site, () => Site.getInfo('status_page_url'));
  if (notices.length === 0) return null;
  return (
    <div className="notification-bar-container">
      {notices.map(({ id, message }) => (
        <NotificationBar
          key={id}
          className="bar--bordered-bottom notification-bar"
          color="error"
          size="small"
          message={message}
          messageClassName="notification-bar__content"
          button={statusPage && <Text id="customer_notification.view_status" />}
          onButtonClick={() => void (statusPage && RequestHelper.openWindow(statusPage, '_blank'))}
          closable
          onClosed={() => CustomerNotifications.remove(id)}
        />
      ))}
    </div>
  );
}
