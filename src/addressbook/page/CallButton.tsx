/*
 * Draws a button that calls a contact through callP2P, or nothing at all when dialling out is
 * switched off or the contact has no phone number.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { PhoneNumberUtils } from '@/core/phone';
import { IconButton } from '@/ui/button/IconButton';
import { useMessage } from '@/ui/text';
import { type ContactDetails, phoneOf } from '../contacts/Contact';
import { callP2P } from '../contacts/callP2P';

type Props = { contact: ContactDetails; size?: 'small'; className?: string };

/** Calls somebody's telephone; the first press counts. */
export function CallButton({ contact, ...look }: Props) {
  const say = useMessage();
  const canCall = useStore(Features, () => Features.enabled('FEATURE_FLAG_DIALOUT'));
  const [isCalling, setCalling] = useState(false);
  const phone = phoneOf(contact);
  if (!canCall || !phone) return null;
  const call = async () => {
    // Set before the call is awaited: the button is disabled until callP2P resolves, so a second
    // press meanwhile doesn't begin another call.
    setCalling(true);
    await callP2P(PhoneNumberUtils.targetOf(phone));
    setCalling(false);
  };
  return (
    <IconButton
      icon="phone"
      label={say('address_book.dialout')}
      disabled={isCalling}
      onClick={() => void call()}
      {...look}
    />
  );
}
