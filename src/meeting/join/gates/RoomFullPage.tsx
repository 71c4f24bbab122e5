import { useEffect, useState } from 'react';
import { ConferenceCall, UpdateClientsChannel, VideoWorkingChannel } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { DoorPage } from '@/ui/frames/DoorPage';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import { DialInModal } from '../phone/DialInModal';
import { SharedStreamLinks } from './SharedStreamLinks';

/** No place is left online; by phone there is. */
export function RoomFullPage() {
  useEffect(() => {
    UpdateClientsChannel.unsubscribeFromUpdateClientsChannel();
    VideoWorkingChannel.unsubscribe();
  }, []);
  const [showsPhone, setShowsPhone] = useState(false);
  // The addresses of its streams are set before and after, too: only while it is streamed is there anything to see.
  const [sharedStreams] = useState(() =>
    ConferenceCall.isStreaming() ? ConferenceCall.getSharedStreams() : [],
  );
  return (
    <DoorPage
      sign={<Icon name="lock" size="large" />}
      title={<Text id="room_full.heading" />}
      description={<Text id="room_full.description" />}
    >
      <SharedStreamLinks sharedStreams={sharedStreams} />
      <Button size="large" onClick={() => setShowsPhone(true)}>
        <Text id="room_full.confirm" />
      </Button>
      {showsPhone && <DialInModal onGoBack={() => setShowsPhone(false)} />}
    </DoorPage>
  );
}
