/*
 * Offers the buttons that suit a coming meeting and the reader's part in it. Guests see who
 * invited them and can join once the meeting is active; the organizer also gets editing, copying,
 * and ending or cancelling. The list entry decides which buttons appear, while the separately
 * fetched details feed the copied invitation. Dialogs and the schedule form are opened through
 * conferenceModals and schedule-link.
 */
import { formatCallInfoClipboardText } from '@/core/formats';
import { RequestHelper } from '@/core/requests';
import { CopyDetailsButton } from '@/meeting/access';
import { Account } from '@/session/account';
import { productName } from '@/session/organization';
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { Menu, MenuItem } from '@/ui/menu';
import { PopoverAnchor } from '@/ui/popover';
import { Text, useMessage } from '@/ui/text';
import type { UpcomingConferenceEntry } from '@/upcoming';
import { goToScheduleOf, useMayPlan } from '../schedule-link';
import { calendarEventAddress } from './calendarEventAddress';
import { askToCancel, askToEnd, edit } from './conferenceModals';
import type { PreviewedConference } from './PreviewedConference';

type Props = {
  conference: UpcomingConferenceEntry;
  /** Missing while it is on its way. */
  details: PreviewedConference | undefined;
};

/** Hands on what guests need: where they register, where they watch, or the whole invitation. */
function CopyInvitation({ conference, details }: Props) {
  const say = useMessage();
  // The other actions work from the list entry, so they are there at once; this button joins them
  // when the details have come.
  if (!details) return null;
  const { registration_questions: questions, webinar_registration_url: registration } = details;
  // A webinar hands out a bare address. With at least one question and a registration address,
  // that address is copied; with no questions the length is 0 or undefined, and || moves on to the
  // viewer's address made from the access code.
  if (conference.is_webinar)
    return (
      <CopyDetailsButton
        showIcon={false}
        buttonMessage={questions?.length ? 'buttons.copy_registration_link' : 'buttons.copy_attendee_link'}
        clipboardText={
          (questions?.length && registration) || Account.getWebinarViewerURL(conference.access_code)
        }
      />
    );
  // Here the text is passed as a function, so it isn't put together while rendering. The
  // participant's own SIP address goes before the meeting's, which steps in when the first is null
  // or undefined.
  return (
    <CopyDetailsButton
      showIcon={false}
      buttonMessage="buttons.copy_meeting_invite"
      clipboardText={() =>
        formatCallInfoClipboardText(
          say,
          details.primary_dialin_numbers,
          details.access_code,
          details.short_url ?? '',
          details.participant?.security_code,
          details.show ?? null,
          productName(),
          details.participant?.sip_uri ?? details.sip_uri,
        )
      }
    />
  );
}

/** What its organizer can do with a coming meeting. */
function OrganizerActions({ conference, details }: Props) {
  const say = useMessage();
  // The source decides where editing happens. A Google event with a source_id is opened in the
  // calendar, a meeting without a source opens our own form unless it is unplanned, and any other
  // combination has no edit button.
  const { id, source, source_id, is_active, is_webinar, unplanned } = conference;
  const mayCopy = useMayPlan(is_webinar);
  // In the menu, an active meeting can be ended whatever its source, and cancelling is then not
  // offered. Before it is active it can be cancelled, but only if it has no source.
  return (
    <>
      {source === 'google' && source_id ? (
        <Button look="tertiary" onClick={() => RequestHelper.openWindow(calendarEventAddress(source_id))}>
          <Text id="buttons.edit.google" />
        </Button>
      ) : (
        !source &&
        !unplanned && (
          <Button look="tertiary" id={`editMeeting-${id}`} onClick={() => edit(conference)}>
            <Text id="buttons.edit" />
          </Button>
        )
      )}
      <CopyInvitation conference={conference} details={details} />
      <PopoverAnchor>
        <IconButton icon="ellipsis-h" label={say('aria-label.popover.open_menu')} />
        <Menu>
          {mayCopy && (
            <MenuItem icon="clone" onAction={() => goToScheduleOf(id, is_webinar, { copyMeeting: true })}>
              {say(`${is_webinar ? 'webinar' : 'meetings'}.past.conference_item.button.copy`)}
            </MenuItem>
          )}
          {is_active ? (
            <MenuItem icon="phone-hangup" danger onAction={() => askToEnd(conference)}>
              {say('upcoming_conferences.end_conference.title')}
            </MenuItem>
          ) : (
            !source && (
              <MenuItem icon="remove" danger onAction={() => askToCancel(conference)}>
                {say('upcoming_conferences.cancel_conference.cancel_button')}
              </MenuItem>
            )
          )}
        </Menu>
      </PopoverAnchor>
    </>
  );
}

/** What can be done with a coming meeting. */
export function PreviewActions({ conference, details }: Props) {
  // A guest of a meeting that isn't active gets the note about the invitation and no row of
  // buttons. Joining depends on is_active alone, so the organizer and the guests share that
  // button.
  const { is_active, access_code, participant, organizer } = conference;
  return (
    <>
      {!participant.call_organizer && (
        <p className="quiet small fs-exclude">
          <Text id="upcoming_conferences.you_were_invited" values={{ name: organizer }} />
        </p>
      )}
      {(is_active || participant.call_organizer) && (
        <div className="line line--wrap">
          {is_active && (
            <Button
              id="joinNow"
              look="accent"
              onClick={() => RequestHelper.goToCall(access_code, { skipJoin: true })}
            >
              <Text id="upcoming_conferences.join_now" />
            </Button>
          )}
          {participant.call_organizer && <OrganizerActions conference={conference} details={details} />}
        </div>
      )}
    </>
  );
}
