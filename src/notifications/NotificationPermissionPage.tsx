import { useState } from 'react';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { Door } from '@/ui/frames/Door';
import { Text } from '@/ui/text';
import { NotificationPermission } from './NotificationPermission';

/** Asks for the permission in a window of its own, for people who use the client inside another site's page. */
export function NotificationPermissionPage() {
  const [isAsking, setAsking] = useState(false);
  const ask = async () => {
    setAsking(true);
    await NotificationPermission.requestPermission();
    window.close();
    setAsking(false);
  };
  return (
    <Door>
      <h1 className="title">
        <Text id="notification.prompt.title" />
      </h1>
      <p>
        <Text id="notification.prompt.content" />
      </p>
      <LoadingButton
        type="button"
        loading={isAsking}
        text={<Text id="notification.prompt.continue" />}
        onClick={() => void ask()}
      />
    </Door>
  );
}
