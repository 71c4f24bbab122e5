/*
 * Shows a name as plain words, or as a link that opens a popover with the contact editor. The link
 * needs a caller without a name, an organizer as viewer, the feature switched on and a place that
 * isn't the live stream. Whether the popover is open is held here, and the editor shuts it through
 * onClose.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { type ParticipantRecord, ParticipantStore } from '@/meeting/state';
import { Unavailable } from '@/ui/error/Unavailable';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { late } from '@/ui/loading/late';
import { Popover, PopoverAnchor } from '@/ui/popover';
import { useSidebarPlace } from '../SidebarPlace';

const SaveContactEditor = late(async () => (await import('./SaveContactEditor')).SaveContactEditor, {
  meanwhile: <Loading centered />,
  failed: <Unavailable />,
});

type Props = { participant: ParticipantRecord; name: string };

/** A person's name. The meeting's organizer can name callers of whom only the number is known. */
export function ParticipantName({ participant, name }: Props) {
  const { isLiveStream } = useSidebarPlace();
  const [isNaming, setNaming] = useState(false);
  const isOrganizer = useStore(ParticipantStore, ParticipantStore.isCurrentOrganizer);
  const canName = useStore(Features, () => Features.enabled('FEATURE_FLAG_CALL_DISPLAY'));
  const { isPhone, e164_ani } = participant;
  // Nameless means that the record's name is still the number itself: '+1555' for both makes this
  // true, and a saved name makes it false. Without the Boolean check, a name and a number that are
  // both empty would count as a match.
  const isNameless = isPhone && Boolean(e164_ani) && participant.name === e164_ani;
  if (!isNameless || !isOrganizer || !canName || isLiveStream)
    return <span className="people__words">{name}</span>;
  return (
    <PopoverAnchor placement="bottom start" open={isNaming} onOpenChange={setNaming}>
      <Link className="people__words">{name}</Link>
      <Popover>
        <SaveContactEditor participant={participant} onClose={() => setNaming(false)} />
      </Popover>
    </PopoverAnchor>
  );
}
