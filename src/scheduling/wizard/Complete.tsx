/*
 * Confirms that the meeting was scheduled or changed and offers what the organizer may need next:
 * links to share and a calendar entry. Everything is read from the scheduling form, above all from
 * its scheduledConference, and the button at the side hands control back through close.
 */
import { Paths } from '@/core/constants';
import { RequestHelper } from '@/core/requests';
import { MeetingLinkBox } from '@/meeting/access';
import { Button } from '@/ui/button/Button';
import { Page } from '@/ui/frames/Page';
import { Text, useMessage } from '@/ui/text';
import { useSchedulingForm, WhenText } from '../details';
import { AddToCalendar } from '../preview';
import { PlannedAir } from '../steps/summary/PlannedAir';
import { VisitorsLink } from './VisitorsLink';

/** The meeting is planned, and its guests know. */
export function Complete({ close }: { close: () => void }) {
  const say = useMessage();
  const form = useSchedulingForm();
  // May be absent, so the links and the calendar part each check for it; heading, time and button
  // appear regardless.
  const scheduled = form.get('scheduledConference');
  const invites = form.getInvitationsSentMessage(say);
  const showSlug = form.get('showSlug');
  // Undefined without a scheduled conference, which hides the meeting link. Webinars skip that
  // link too and get VisitorsLink in its place.
  const path = scheduled && RequestHelper.getCallUrl(scheduled.access_code);
  // One message key for both the page title and the heading, ending in "changed" after an edit and
  // in "scheduled" for a new meeting.
  const done = `schedule.complete.conference_${form.isEditing() ? 'changed' : 'scheduled'}` as const;
  const values = { subject: form.get('translatedSubject') };
  return (
    <Page className="plan">
      <title>{say(done, values)}</title>
      <div className="stack stack--wide">
        <div className="stack stack--tight">
          <h1 className="poster fs-exclude">
            <Text id={done} values={values} />
          </h1>
          <p className="lead">
            <WhenText />
          </p>
        </div>
        {invites && <p>{invites}</p>}
        <PlannedAir />
        {path && !form.get('isWebinar') && <MeetingLinkBox url={RequestHelper.getFullUrl(path)} />}
        {scheduled && form.get('publishAsPodcast') && showSlug && (
          <div className="stack stack--tight">
            <p>
              <Text id="schedule.summary.share" />
            </p>
            <MeetingLinkBox url={RequestHelper.getFullUrl(`${Paths.PUBLIC_SHOW}/${showSlug}`)} />
          </div>
        )}
        {scheduled && form.get('isWebinar') && (
          <VisitorsLink
            id={scheduled.id}
            accessCode={scheduled.access_code}
            requireRegistration={form.get('requireRegistration')}
          />
        )}
      </div>
      <aside className="plan__side">
        <Button size="large" block onClick={close}>
          <Text id="buttons.done" />
        </Button>
        {scheduled?.participant.guid && (
          <div className="plan__after">
            <AddToCalendar guid={scheduled.participant.guid} recurring={form.isSeries()} />
          </div>
        )}
      </aside>
    </Page>
  );
}
