/*
 * Shows the button that schedules the meeting, with the errors that can come of it. If the meeting
 * needs a code of its own, the code is requested as soon as the button appears, and the button
 * stays disabled until it is there. A click may first ask who gets an e-mail; then the subject is
 * settled and the form is sent through `useSaving`, which supplies the state of saving and the
 * notice shown below.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Alert } from '@/ui/alert/Alert';
import { buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { askFirst } from '@/ui/form/askFirst';
import { FormError } from '@/ui/form/FormError';
import { useSaving } from '@/ui/form/useSaving';
import { Link } from '@/ui/link/Link';
import { Text, useMessage } from '@/ui/text';
import {
  needsAccessCode,
  OneTimeAccessCode,
  OneTimeAccessCodeStore,
  SchedulingDetailsActions,
  useSchedulingForm,
} from '../../details';
import { ConfirmInvites } from './ConfirmInvites';

const SECOND = 1000;

/** Sends what was planned. It waits for the meeting's own code, and for contacts that are still being created. */
export function ScheduleButton() {
  const say = useMessage();
  const form = useSchedulingForm();
  const [code, hasFailed] = useStore(OneTimeAccessCodeStore, () => [
    OneTimeAccessCodeStore.getId(),
    OneTimeAccessCodeStore.hasFailed(),
  ]);
  const { notice, setNotice, isSaving, save } = useSaving();
  const needsCode = needsAccessCode();
  // The request depends on the need alone, so the render of each second doesn't repeat it. After a
  // failure the link in the alert asks again.
  useEffect(() => {
    if (needsCode) void OneTimeAccessCode.get();
  }, [needsCode]);
  // The start may pass while somebody reads.
  const [, look] = useState(0);
  // The count itself is never read: raising it renders the button again, and so
  // `isStartDateTimeValid` is asked anew each second. The timer has to end with the component.
  useEffect(() => {
    const timer = setInterval(() => look((count) => count + 1), SECOND);
    return () => clearInterval(timer);
  }, []);

  // A failed request ends the waiting, so the button stops looking busy and the alert can speak.
  // It stays disabled all the same, because the code is still missing.
  const isWaiting = (needsCode && !code && !hasFailed) || form.hasPendingParticipants();
  async function schedule() {
    if (form.mustConfirmInvites()) {
      const isSure = await askFirst({
        title: <Text id="schedule.confirm_invites_modal.title" />,
        children: <ConfirmInvites />,
        confirm: <Text id="schedule.summary.schedule_button" />,
        cancel: <Text id="buttons.back" />,
      });
      // Going back ends it here, before the subject is set or anything is sent.
      if (!isSure) return;
    }
    // This comes before saving, so that the form holds the subject by the time it is sent.
    SchedulingDetailsActions.setTranslatedSubjectAndInvitesSent(form.get('subject'), '');
    // The action is passed and not called, so that `save` can start it and follow how it goes.
    await save(SchedulingDetailsActions.scheduleConference);
  }
  // While it merely waits, the button keeps its usual words; it speaks of scheduling only once
  // something is being saved.
  return (
    <>
      <LoadingButton
        type="button"
        className={`${buttonClasses({ size: 'large', block: true })}`}
        text={<Text id="schedule.summary.schedule_button" />}
        loadingText={
          <Text id={isSaving ? 'schedule.summary.scheduling' : 'schedule.summary.schedule_button'} />
        }
        loading={isSaving || isWaiting}
        disabled={!form.isStartDateTimeValid() || !form.isSubjectValid() || (needsCode && !code)}
        onClick={schedule}
      />
      <Alert
        open={needsCode && hasFailed && !code}
        type="error"
        message={
          <>
            <Text id="one_time_access_code.get.failed" />{' '}
            <Link onClick={() => void OneTimeAccessCode.get()}>{say('error_page.reload')}</Link>
          </>
        }
      />
      <Alert
        open={notice !== undefined}
        type="error"
        message={notice && <FormError error={notice.content} />}
        closable
        ensureVisible
        onClosed={() => setNotice(undefined)}
      />
    </>
  );
}
