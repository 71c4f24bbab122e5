/*
 * Renders the meeting as a letter: guests, sender, subject, time, agenda and the ways to get in.
 * SummaryStep reads the form, the account and two stores while rendering, and passes what it finds
 * to Fact for labelled rows, with Several folding the guests and phone numbers. Data runs one way,
 * since nothing here writes to the form itself, and the one piece of local state is whether a list
 * is unfolded. The rows for access code and phone numbers drop out when there is nothing to put in
 * them.
 */
import { type ReactNode, useState } from 'react';
import { AdditionalSecurityType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { AgendaText, PasscodeValue } from '@/meeting/access';
import { Account } from '@/session/account';
import { Organization } from '@/session/organization';
import { useAccount } from '@/ui/contexts';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Text, useMessage } from '@/ui/text';
import { durationText, needsAccessCode, OneTimeAccessCodeStore, useSchedulingForm } from '../../details';
import { PlannedAir } from './PlannedAir';
import './letter.css';

/**
 * Entries that stay visible while a list is folded. Several compares against FEW + 1, so with a
 * value of 4 lists would fold from six entries on.
 */
const FEW = 2;

/** What the guests will get. */
export function SummaryStep() {
  const say = useMessage();
  const form = useSchedulingForm();
  const { time_format_settings: settings, person } = useAccount();
  const company = useStore(Organization, () => Organization.get('name'));
  // Read on every render, even when the choice below doesn't use it, because a hook must not be
  // called conditionally.
  const newCode = useStore(OneTimeAccessCodeStore, OneTimeAccessCodeStore.getAccessCode);
  // A meeting being edited keeps the code it already has; a new one takes the one-time code if the
  // form needs one, and the account's code otherwise. Editing without an original call gives
  // undefined. A falsy code removes the link as well as the code from the letter, because the link
  // is built from it.
  const code = form.isEditing()
    ? form.get('originalConferenceCall')?.access_code
    : needsAccessCode()
      ? newCode
      : Account.getAccessCode();
  // The start is a moment, and the zone decides on which clock it is read, so both go into the two
  // getTime calls below: the first leaves out the time, the second the weekday and date.
  const [start, zone] = [form.get('startDateTime'), form.get('timeZone')];
  const people = form.getParticipantNamesAndRoles();
  // Numbers left out by choice and a form that has none both end as an empty list, which hides the
  // phone row.
  const numbers = form.get('skipDialInNumber') ? [] : form.getFormattedDialInNumbers();
  const isWebinar = form.get('isWebinar');
  // Two values lead to a passcode row: a shared passcode is shown itself, while unique ones get a
  // sentence because there is no single value to print. Other values add no row.
  const security = form.get('additionalSecurityType');
  return (
    <>
      <h1 className="display">
        <Text id="schedule.summary.question" />
      </h1>
      <article className="letter fs-exclude">
        <dl className="letter__facts letter__facts--head">
          <Fact label={isWebinar ? 'schedule.summary.panelists' : 'schedule.summary.to'}>
            {people.length > 0 ? (
              <Several
                items={people.map(({ id, participantNames, toBeModerator }) => (
                  <span key={id} className="nowrap">
                    {participantNames}
                    {toBeModerator && (
                      <Icon name="star" size="small" title={say('schedule.summary.moderator')} />
                    )}
                  </span>
                ))}
              />
            ) : (
              <Text
                id={
                  isWebinar
                    ? 'schedule.summary.participants.no_panelists_selected'
                    : 'schedule.summary.participants.no_participants_selected'
                }
              />
            )}
          </Fact>
          <Fact label="schedule.summary.from">{[person?.name, company].filter(Boolean).join(', ')}</Fact>
        </dl>
        <h2 className="display">{form.get('subject')}</h2>
        <p className="lead" id="schedule-summary__startdatetime">
          {getTime(start, { time: false }, zone, settings)}
          <br />
          {getTime(start, { weekday: false, date: false }, zone, settings)},{' '}
          {durationText(say, form.get('duration'))}
          {form.isSeries() && (
            <>
              <br />
              <Text
                id="schedule.summary.repeats_description"
                values={{ recurringDescription: form.getRecurringDescription(say) }}
              />
            </>
          )}
        </p>
        {!form.isStartDateTimeValid() && (
          <p className="wrong" role="alert">
            <Text id="schedule.date.invalid_start_date" />
          </p>
        )}
        {!form.isAgendaBlank() && <AgendaText agenda={form.get('agenda')} />}
        <dl className="letter__facts">
          {code && (
            <>
              <Fact label="schedule.summary.link">
                {RequestHelper.getFullUrl(RequestHelper.getCallUrl(code)).replace(/^https?:\/\//, '')}
              </Fact>
              <Fact label="schedule.security.access_code">{code}</Fact>
            </>
          )}
          {security === AdditionalSecurityType.SHARED_PASSCODE && (
            <Fact label="schedule.summary.passcode">
              <PasscodeValue value={form.get('sharedPasscode') ?? ''} />
            </Fact>
          )}
          {security === AdditionalSecurityType.UNIQUE_PASSCODES && (
            <Fact label="schedule.summary.passcode">
              <Text id="schedule.summary.security.unique_passcodes" />
            </Fact>
          )}
          {numbers.length > 0 && (
            <Fact label="schedule.summary.by_phone">
              <Several items={numbers.map((number) => <span key={number}>{number}</span>)} />
            </Fact>
          )}
        </dl>
        <p className="line">
          <Icon name="calendar" />
          <span>
            invitation.ics{' '}
            <span className="quiet">
              <Text id="schedule.summary.calendar_file" />
            </span>
          </span>
        </p>
      </article>
      <PlannedAir />
    </>
  );
}

/**
 * Returns a bare dt and dd without a wrapper, so it belongs inside a dl, as in both lists of the
 * letter.
 */
const Fact = ({ label, children }: { label: MessageId; children: ReactNode }) => (
  <>
    <dt>
      <Text id={label} />
    </dt>
    <dd>{children}</dd>
  </>
);

/** A list that begins short, unless that would hide only one. */
function Several({ items }: { items: readonly ReactNode[] }) {
  // Kept per list, so unfolding the guests leaves the phone numbers folded.
  const [isOpen, setOpen] = useState(false);
  // Three entries are shown whole; four become two and a link. The flag doesn't depend on isOpen,
  // so the link remains to fold the list again.
  const isLong = items.length > FEW + 1;
  return (
    <span className="several">
      {isLong && !isOpen ? items.slice(0, FEW) : items}
      {isLong && (
        <Link onClick={() => setOpen(!isOpen)}>
          <Text id={isOpen ? 'buttons.show_less' : 'buttons.show_all'} />
        </Link>
      )}
    </span>
  );
}
