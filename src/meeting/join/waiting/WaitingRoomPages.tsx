import type { ReactNode } from 'react';
import { useStore } from '@/core/dispatcher';
import { ParticipantStore } from '@/meeting/state';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { Button } from '@/ui/button/Button';
import { Door } from '@/ui/frames/Door';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Text } from '@/ui/text';

type Props = { onLeave: () => void };

const useOwnName = () => useStore(ParticipantStore, () => ParticipantStore.getCurrent()?.name ?? '');

const LeaveButton = ({ onLeave }: Props) => (
  <Button look="tertiary" size="large" onClick={onLeave}>
    <Text id="waiting_room.leave" />
  </Button>
);

const Outside = ({ title, children }: { title: ReactNode; children?: ReactNode }) => (
  <Door brand={<BrandLogo />}>
    <h1 className="display fs-exclude">{title}</h1>
    {children}
  </Door>
);

/** In front of the door until a host opens it. */
export function WaitingRoomPage({ onLeave }: Props) {
  const name = useOwnName();
  const [organizer, isHostThere] = useStore(ParticipantStore, () => [
    ParticipantStore.getOrganizer()?.name ?? '',
    ParticipantStore.isModeratorPresent(),
  ]);
  return (
    <Outside title={<Text id="waiting_room.header" values={{ name }} />}>
      <p className="lead fs-exclude" role="status">
        <Text
          id={isHostThere ? 'waiting_room.waiting.has_host' : 'waiting_room.waiting.no_host'}
          values={{ organizer }}
        />
      </p>
      <UiMapElement id={UI_MAP_IDS.WAITING_ROOM__LEAVE_BUTTON}>
        <LeaveButton onLeave={onLeave} />
      </UiMapElement>
    </Outside>
  );
}

/** A host has refused them. */
export function WaitingRoomDeniedPage({ onLeave }: Props) {
  const name = useOwnName();
  return (
    <Outside title={<Text id="waiting_room.header" values={{ name }} />}>
      <p className="lead" role="status">
        <Text id="waiting_room.denied" />
      </p>
      <LeaveButton onLeave={onLeave} />
    </Outside>
  );
}

/** They have turned away. */
export function WaitingRoomLeftPage({ onLeave }: Props) {
  const name = useOwnName();
  return (
    <Outside title={<Text id="waiting_room.header.left" values={{ name }} />}>
      <LeaveButton onLeave={onLeave} />
    </Outside>
  );
}
