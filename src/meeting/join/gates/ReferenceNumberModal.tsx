/*
 * Takes a reference number from the organizer and sends it off, or lets them skip. Success isn't
 * handled here: `MeetingLockGate` shows this page only while the number is missing, so its arrival
 * in the meeting's state takes the page away. If the page is still there some time after saving,
 * that counts as a failure.
 */
import { useState } from 'react';
import { ConferenceCallActions } from '@/meeting/state';
import { Button, buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { TextField } from '@/ui/form/TextField';
import { DoorPage } from '@/ui/frames/DoorPage';
import { Text, useMessage } from '@/ui/text';

/** The service tells the page about the kept number by itself, and this page is gone. */
const ANSWER_MS = 2_000;

/**
 * `parseInt` reads the digits in front and ignores what follows: "12a" gives 12 and passes, while
 * "a12" and an empty text give NaN and don't.
 */
const isNumber = (text: string) => !Number.isNaN(Number.parseInt(text, 10));

/** Asks the organizer under which number the meeting goes into their books. */
export function ReferenceNumberModal({ onSkip }: { onSkip: () => void }) {
  const say = useMessage();
  const [text, setText] = useState('');
  const [isSaving, setSaving] = useState(false);
  const [notice, setNotice] = useState<FormNotice>();
  // An empty field isn't called wrong, though the button stays disabled for it.
  const isWrong = text !== '' && !isNumber(text);

  const save = async () => {
    if (!isNumber(text)) return;
    setSaving(true);
    await ConferenceCallActions.setReferenceNumber(text);
    // The wait starts once the action has finished. A page still standing 2,000 ms later stops the
    // spinner and shows the generic error, and the organizer can try again or skip.
    setTimeout(() => {
      setSaving(false);
      setNotice({ content: 'errors.generic_error' });
    }, ANSWER_MS);
  };
  return (
    <DoorPage
      id="collect-reference-number-modal"
      title={<Text id="collect_reference_number.heading" />}
      description={<Text id="collect_reference_number.description" />}
    >
      <GuidedForm notice={notice} onNotice={setNotice} onSubmit={save}>
        <TextField
          label={<Text id="collect_reference_number.title" />}
          name="referenceNumber"
          inputMode="numeric"
          autoComplete="off"
          maxLength={50}
          placeholder={say('collect_reference_number.placeholder')}
          value={text}
          onChange={({ target }) => setText(target.value)}
          error={isWrong && <Text id="collect_reference_number.invalid" />}
        />
        <LoadingButton
          id="collectReferenceNumberNext"
          className={buttonClasses({ size: 'large', block: true })}
          text={<Text id="buttons.next" />}
          loading={isSaving}
          disabled={!isNumber(text)}
        />
        <Button id="collectReferenceNumberSkip" look="tertiary" size="large" block onClick={onSkip}>
          <Text id="buttons.skip" />
        </Button>
      </GuidedForm>
    </DoorPage>
  );
}
