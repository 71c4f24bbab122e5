/*
 * Takes a telephone number and an optional name and has the meeting call it. A guest's call goes
 * out directly, while for others a contact is found or created first and the call refers to it.
 * The form runs this through save, which supplies the notice and the saving state, and empties its
 * fields only after success.
 */
import { useState } from 'react';
import { ContactActions, ContactStore } from '@/addressbook';
import { PhoneNumberUtils } from '@/core/phone';
import type { Outcome } from '@/core/requests';
import { type CalledNumber, dialled, noNumber } from '@/meeting/join/phone/calledNumber';
import { PhoneNumberField } from '@/meeting/join/phone/PhoneNumberField';
import { ParticipantActions, ParticipantStore } from '@/meeting/state';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { GuidedForm } from '@/ui/form/GuidedForm';
import { useSaving } from '@/ui/form/useSaving';
import { Text, useMessage } from '@/ui/text';

/** Calls a number. People who have an address book find it there afterwards. */
async function call(target: CalledNumber, name: string, isGuest: boolean): Promise<Outcome | undefined> {
  const phone = target.phone_number;
  // Guests pass the name along with the call; without a name the number serves as one.
  if (isGuest) return ParticipantActions.dialOut({ target, guest_invite: { name: name || phone } });
  let contact = ContactStore.findByPhone(phone);
  // Searching first keeps a known number from being entered a second time.
  if (!contact) {
    // The call needs the id of the contact, so it waits until the service has created it.
    const created = await ContactActions.begin(
      { name: name || phone, email: '', mobile_phone: phone },
      'DIAL_OUT',
    ).outcome;
    // A contact that could not be created ends the attempt here: the error goes back as the
    // outcome, and nobody is called.
    if (created.error) return created;
    contact = ContactStore.find(created.data?.id);
  }
  const contact_id = Number(contact?.id);
  // Somebody who is already a participant is called as that participant. Otherwise the spread adds
  // nothing, and the key is absent from the request.
  const participant_id = ParticipantStore.findByPersonId(contact_id)?.id;
  return ParticipantActions.dialOut({ ...(participant_id && { participant_id }), contact_id, target });
}

/** Calls a telephone into the meeting. */
export function DialOutForm({ isGuest }: { isGuest: boolean }) {
  const say = useMessage();
  const [name, setName] = useState('');
  const [number, setNumber] = useState(noNumber);
  const { notice, setNotice, isSaving, save } = useSaving();
  const isValid = PhoneNumberUtils.isValidPhoneNumber(`+${number.phone_number}`);
  // Spares people an error while they begin to type: four characters are never called wrong, five
  // are if the number is not valid.
  const isWrong = !isValid && number.phone_number.length > 4;

  async function submit() {
    // Keeps a second submit from starting another call while the first is still under way.
    if (!isValid || isSaving) return;
    // what is typed while the service answers belongs to the next call
    const target = { ...number, phone_number: `+${dialled(number.phone_number)}` };
    // After a failure both fields stay as they are, to be corrected or sent again.
    if (!(await save(() => call(target, name.trim(), isGuest)))) return;
    // Here number is the value at the time of submit and now is the present one. If Ann was sent
    // and Ben has been typed since, Ben stays; an untouched field is emptied.
    setNumber((now) => (now === number ? noNumber() : now));
    setName((now) => (now === name ? '' : now));
  }
  return (
    <GuidedForm
      className="stack stack--tight"
      notice={
        notice ??
        (isWrong ? { content: 'phone_join_modal.error.phone_number', at: 'phoneNumber' } : undefined)
      }
      onNotice={setNotice}
      onSubmit={() => void submit()}
    >
      <PhoneNumberField
        id="phoneNumber"
        label="invite_participants_modal.call_now.phone"
        value={number}
        onChange={setNumber}
      />
      <div className="invite__line">
        <input
          id="name"
          name="name"
          className="field__input fs-exclude"
          autoComplete="off"
          maxLength={100}
          aria-label={say('invite_participants_modal.call_now.name.placehoder')}
          placeholder={say('invite_participants_modal.call_now.name.placehoder')}
          value={name}
          onChange={({ target }) => setName(target.value)}
        />
        <LoadingButton
          text={<Text id="invite_participants_modal.tab.call_now" />}
          buttonStyle="tertiary"
          loading={isSaving}
          disabled={!isValid}
        />
      </div>
    </GuidedForm>
  );
}
