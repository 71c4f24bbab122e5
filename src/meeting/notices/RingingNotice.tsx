/*
 * Plays a ringtone and shows a notice while the contact named in the query string is awaited. The
 * participant list tells whether they have come, and a timer ends the ringing if they don't.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { isFinalDialoutStatus, ParticipantStore } from '@/meeting/state';
import { Notice } from '@/ui/notices/Notice';
import { Text } from '@/ui/text';
import { useRingtone } from '@/ui/useRingtone';

/**
 * 500 seconds, a little over eight minutes.
 */
const RINGS_MS = 500_000;

const readCall = () => ({
  contactId: RequestHelper.getQueryStringValue('one_on_one_contact_id'),
  name: RequestHelper.getQueryStringValue('contact_name') ?? '',
});

/** Whether the contact hasn't come yet, nor gone again. */
const isAwaited = (contactId: string | null | undefined): boolean => {
  // Without a contact id this isn't such a call, and nothing rings.
  if (!contactId) return false;
  const contact = ParticipantStore.getAll().find(({ person_id }) => String(person_id) === contactId);
  // Not in the list yet means still awaited. Once there, a contact who has left or whose call has
  // ended doesn't start the ringing again.
  if (!contact) return true;
  // A telephone that nobody answers has rung out.
  const isOver = contact.on_call_status === 'left_call' || isFinalDialoutStatus(contact.dialout_status);
  return !(contact.isOnCall || contact.viewing_call || isOver);
};

/** Rings until the one contact comes whom the viewer has called. */
export function RingingNotice() {
  const [{ contactId, name }, setCall] = useState(readCall);
  const [isOver, setOver] = useState(false);
  useEffect(() => {
    // The event brings a new call without a new mount, so the query string is read again. Clearing
    // `isOver` lets this call ring even if the one before had timed out.
    const read = () => {
      setCall(readCall());
      setOver(false);
    };
    window.addEventListener('goToCall', read);
    return () => window.removeEventListener('goToCall', read);
  }, []);
  // The hook stands first on purpose: after `!isOver &&` it would be skipped once the time is up,
  // and React needs it in each render.
  const isRinging = useStore(ParticipantStore, () => isAwaited(contactId)) && !isOver;
  useRingtone(isRinging);
  useEffect(() => {
    if (!isRinging) return undefined;
    const timer = setTimeout(() => setOver(true), RINGS_MS);
    return () => clearTimeout(timer);
  }, [isRinging]);
  if (!isRinging) return null;
  return (
    <Notice icon="phone">
      <Text id="one_on_one_meeting.calling" values={{ contactName: name }} />
    </Notice>
  );
}
