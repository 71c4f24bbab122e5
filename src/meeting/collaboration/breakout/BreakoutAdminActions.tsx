import { sendError } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/** Rooms beside the meeting. Every request names the main meeting, also from within a room. */
export const BreakoutAdminActions = {
  /** Opens a room for the viewer and one other person; the service then takes both there. */
  async oneOnOne(
    primaryId: number,
    breakoutId: number | null,
    personId: number | null | undefined,
  ): Promise<void> {
    try {
      await RequestHelper.postJSON(`/breakout_admin/${primaryId}/one_on_one`, {
        breakout_conference_call_id: breakoutId,
        person_id: personId,
      });
    } catch (error) {
      sendError('api/BreakoutAdmin#oneOnOne', error);
      Toasts.error(<Text id="participant_list.no_effect" />);
    }
  },
};
