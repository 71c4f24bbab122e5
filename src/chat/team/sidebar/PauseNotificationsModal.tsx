/*
 * Lets the viewer pick a day and a full hour until which notifications are paused. The day decides
 * which hours are on offer, by way of `hoursOf`, and the hour shown is derived from those and from
 * the last pick. Submitting joins both with `pauseEnd` and passes the result to `AccountActions`.
 */
import { type FormEvent, useId, useState } from 'react';
import { TIME_ONLY } from '@/core/constants';
import { getTime } from '@/core/formats';
import { localDay } from '@/core/formats/localDay';
import { AccountActions } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { useAccount } from '@/ui/contexts';
import { DateField } from '@/ui/dates';
import { Field } from '@/ui/form/Field';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { Modal, ModalActions, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import { hoursOf, nextFullHour, pauseEnd } from './pauseHours';

/** Until which hour of which day no notice comes. */
export function PauseNotificationsModal() {
  const form = useId();
  const { time_format_settings: settings } = useAccount();
  // The earliest day that still has an hour to offer. At 23:30 the next full hour is midnight, so
  // this is tomorrow already, and today can't be chosen.
  const first = localDay(nextFullHour());
  const [day, setDay] = useState(first);
  const hours = hoursOf(day);
  // The hour that was picked, kept even while the chosen day doesn't offer it; undefined until the
  // first pick.
  const [wanted, setWanted] = useState<number>();
  // Falls back to the day's first hour without forgetting the pick. At 14:20, with 9 picked for
  // tomorrow, going back to today shows 15, as 9 isn't among 15 to 23; tomorrow then shows 9
  // again. The list has at least one entry, since the first hour is 23 at the latest.
  const hour = wanted !== undefined && hours.includes(wanted) ? wanted : hours[0]!;
  const submit = (event: FormEvent) => {
    event.preventDefault();
    // The dialog closes at once and doesn't wait for the outcome of the request.
    ModalActions.hide();
    // `pauseEnd` builds a date without a zone, which is read as local time: hour 9 becomes
    // `T09:00:00` on the viewer's own clock.
    void AccountActions.pauseNotifications({ until: pauseEnd(day, hour) });
  };
  return (
    <Modal size="small" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle>
          <Text id="dashboard.chat.pause_notification.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        <form id={form} className="pair" onSubmit={submit}>
          <Field label={<Text id="dashboard.chat.pause_notification.date" />}>
            {({ id: _, ...control }) => (
              <DateField
                {...control}
                value={day}
                minDate={first}
                onChange={(date) => {
                  // An emptied field keeps its day, and none lies in the past.
                  if (date) setDay(date >= first ? date : localDay(nextFullHour()));
                }}
              />
            )}
          </Field>
          <Field label={<Text id="dashboard.chat.pause_notification.time" />}>
            {(control) => (
              <NativeSelect
                {...control}
                required
                value={hour}
                onChange={({ target }) => setWanted(Number(target.value))}
              >
                {hours.map((one) => (
                  <option key={one} value={one}>
                    {getTime(pauseEnd(day, one), TIME_ONLY, null, settings)}
                  </option>
                ))}
              </NativeSelect>
            )}
          </Field>
        </form>
      </ModalBody>
      <ModalFooter>
        <Button type="submit" form={form}>
          <Text id="dashboard.chat.pause_notification.submit" />
        </Button>
      </ModalFooter>
    </Modal>
  );
}
