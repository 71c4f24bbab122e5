import { useEffect, useState } from 'react';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { CallFeedbackForm } from '@/meeting/feedback';
import { ConferenceCall, ConferenceCallActions, ParticipantStore } from '@/meeting/state';
import { Account } from '@/session/account';
import { Session } from '@/session/session';
import { Button, buttonClasses } from '@/ui/button/Button';
import { DoorPage } from '@/ui/frames/DoorPage';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import './post-call.css';

/** Inside another site's page, people go on to where that site wants them; never to a site that may not embed us. */
function returnToHost(): void {
  const url = Session.getAfterCallUrl();
  if (!url || !Platform.isSdkEnabled() || !URL.canParse(url)) return;
  if (Platform.host.allows(new URL(url).origin)) RequestHelper.goToUrl(url);
}

/** The name of the contact whom the viewer has called, when they said no. */
function whoDeclined(): string | undefined {
  const contactId = RequestHelper.getQueryStringValue('one_on_one_contact_id');
  const contact = ParticipantStore.getAll().find(({ person_id }) => String(person_id) === contactId);
  return contact?.rsvp === 'not_attending' && contact.on_call_status === 'never_on_call'
    ? contact.name
    : undefined;
}

type Props = {
  /** Others are still in the meeting. */
  isActiveCall: boolean;
};

/** Whoever waited for somebody reads why the call is over; a window that was opened for it closes only then. */
const DeclinedCall = ({ name }: { name: string }) => (
  <DoorPage title={<Text id="call_ended.declined" values={{ name }} />}>
    <Link
      to={Paths.DASHBOARD}
      className={buttonClasses({ size: 'large', block: true })}
      onClick={() => {
        if (RequestHelper.getAutoCloseAndClearFlag()) window.close();
      }}
    >
      <Text id="locked.has_account" />
    </Link>
  </DoorPage>
);

/** Loads the meeting anew. Its address may not say any more that it is over: that would ask first. */
function comeBack(): void {
  const { history } = RequestHelper;
  const { pathname, search, state } = history.location;
  history.replace({ pathname, search, hash: '' }, state);
  location.reload();
}

/** The page after the call: back into it while it runs, or on to where one came from. */
export function PostCallPage(props: Props) {
  const [declined] = useState(whoDeclined);
  return declined === undefined ? <EndedCall {...props} /> : <DeclinedCall name={declined} />;
}

function EndedCall({ isActiveCall }: Props) {
  const isGuest = useStore(Account, Account.isGuest);
  const [id, subject, isRemoved] = useStore(ConferenceCall, () => [
    ConferenceCall.get('id'),
    ConferenceCall.get('subject'),
    ConferenceCall.get('is_kicked') || ConferenceCall.get('is_blocked'),
  ]);
  const guid = useStore(ConferenceCall, ConferenceCall.getParticipantGuid);
  const [attendees, wasInside] = useStore(ParticipantStore, () => [
    ParticipantStore.getNumberOfAttendees(),
    ParticipantStore.getCurrent()?.on_call_status !== 'never_on_call',
  ]);
  useEffect(() => {
    ConferenceCallActions.maybeAutoClose();
    returnToHost();
  }, []);
  const home = (
    <Link
      to={isGuest ? Paths.START : Paths.DASHBOARD}
      className={buttonClasses({
        look: (isActiveCall || !wasInside) && !isRemoved ? 'tertiary' : 'primary',
        size: 'large',
        block: true,
      })}
    >
      <Text id={isGuest ? 'error_page.start_page' : 'locked.has_account'} />
    </Link>
  );
  return (
    <DoorPage
      title={
        <Text
          id={isRemoved ? 'call_ended.removed' : isActiveCall ? 'call_ended.thank_you' : 'call_ended.title'}
        />
      }
      description={subject}
    >
      {!isActiveCall && attendees > 0 && (
        <p className="quiet">
          <Text id="call_ended.participant_count" values={{ count: attendees }} />
        </p>
      )}
      <div className="stack">
        {isActiveCall && !isRemoved && (
          <Button size="large" look="accent" block onClick={comeBack}>
            <Text id="error_page.rejoin_meeting" />
          </Button>
        )}
        {!isActiveCall && !isRemoved && !wasInside && (
          // Where one meeting follows another, theirs may be the next.
          <Button size="large" look="accent" block onClick={comeBack}>
            <Text id="error_page.reload" />
          </Button>
        )}
        {home}
        {!isActiveCall && !isRemoved && wasInside && id !== undefined && (
          <Link
            to={`${Paths.SUMMARY}/${id}`}
            className={buttonClasses({ look: 'tertiary', size: 'large', block: true })}
          >
            <Text id="call_ended.call_summary" />
          </Link>
        )}
      </div>
      {guid && !isRemoved && wasInside && (
        <div className="post-call__feedback">
          <CallFeedbackForm guid={guid} />
        </div>
      )}
    </DoorPage>
  );
}
