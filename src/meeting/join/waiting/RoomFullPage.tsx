/*
 * Tells somebody who finds no place that the room is full, and opens the dial-in dialog over that
 * page when they press the button.
 */
import { useState } from 'react';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { Button } from '@/ui/button/Button';
import { Door } from '@/ui/frames/Door';
import { Text } from '@/ui/text';
import { DialInModal } from '../phone/DialInModal';

/** No place is left online; by phone there is. */
export function RoomFullPage() {
  // The dialog is mounted only while this is true, so going back discards its state and the next
  // press starts it afresh.
  const [showsPhone, setShowsPhone] = useState(false);
  return (
    <Door brand={<BrandLogo />}>
      <h1 className="display">
        <Text id="room_full.heading" />
      </h1>
      <p className="lead">
        <Text id="room_full.description" />
      </p>
      <Button size="large" onClick={() => setShowsPhone(true)}>
        <Text id="room_full.confirm" />
      </Button>
      {showsPhone && <DialInModal onGoBack={() => setShowsPhone(false)} />}
    </Door>
  );
}
