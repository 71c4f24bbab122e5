/*
 * Offers an incoming call from another conference as a notice with two answers: decline it, or
 * leave this meeting for it. The upcoming conferences supply the call, and `useDecline` remembers
 * which one was turned down.
 */
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { ConferenceCall, goToRoom } from '@/meeting/state';
import { Notice, NoticeAction } from '@/ui/notices/Notice';
import { Text } from '@/ui/text';
import { UpcomingConferencesStore, useDecline, useUpcomingConferences, useUpcomingNews } from '@/upcoming';

/** A call that comes while one is in a meeting: answering means leaving it. */
export function OtherCall() {
  useUpcomingNews();
  useUpcomingConferences(UpcomingConferencesStore.getConferencesForToday, true);
  const { declined, decline } = useDecline();
  // The meeting the viewer is already in may be among the incoming calls, so its own id is passed
  // over.
  const call = useStore(UpcomingConferencesStore, () =>
    UpcomingConferencesStore.getIncomingCalls().find(({ id }) => id !== ConferenceCall.get('id')),
  );
  // The declined call is hidden by its id even while the store still lists it, and a call with
  // another id can still be shown.
  if (!call || call.id === declined) return null;
  return (
    <Notice
      kind="waiting"
      icon="phone"
      actions={
        <>
          <NoticeAction onClick={() => decline(call.id)}>
            <Text id="dashboard.todays_meetings.decline" />
          </NoticeAction>
          <NoticeAction isMain onClick={() => goToRoom(RequestHelper.getCallUrl(call.access_code ?? ''))}>
            <Text id="room.leave_and_answer" />
          </NoticeAction>
        </>
      }
    >
      <Text id="dashboard.todays_meetings.calling" values={{ name: call.organizer }} />
    </Notice>
  );
}
