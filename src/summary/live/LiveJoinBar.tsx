/*
 * Shows a bar with the ways into a meeting that is on or still to come: a link to the room, a
 * number to dial, and the code to enter. The address of the room passes through `webAddress`
 * first, and without a usable one the link and the "or" after it are left out together. Whether
 * the meeting belongs to a show, whether it has begun and who is reading decide the wording.
 * Further numbers, and the reader's own pin for a show, are kept in a popover.
 */
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { Alert } from '@/ui/alert/Alert';
import { buttonClasses } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Popover } from '@/ui/popover/Popover';
import { PopoverAnchor } from '@/ui/popover/PopoverAnchor';
import { Text, useMessage } from '@/ui/text';
import type { CallSummary } from '../state';

type Props = {
  conferenceCall: CallSummary;
  /**
   * When undefined, the sentence with the number is left out; the link to the international
   * numbers stays.
   */
  dialInNumber: string | undefined;
  isGuest: boolean;
  isOrganizer: boolean;
};

/** An address that came from elsewhere leads only where browsers show pages. */
function webAddress(address: string | undefined): string | undefined {
  // `URL.parse` gives null for something unreadable instead of throwing. A relative address is
  // resolved against this site: "/room/7" becomes the site's origin followed by "/room/7".
  const url = address ? URL.parse(address, location.origin) : undefined;
  return url && /^https?:$/.test(url.protocol) ? url.href : undefined;
}

/** How to get into a meeting that others watch. */
export function LiveJoinBar({ conferenceCall, dialInNumber, isGuest, isOrganizer }: Props) {
  const say = useMessage();
  // Appears only when three things hold: the meeting belongs to a show, the reader is no guest,
  // and there is a pin.
  const pin = useStore(Account, Account.getPersonModeratorPin);
  // `show` changes several things at once: the button speaks of a studio instead of a meeting, the
  // show's key replaces the access code, and the pin may appear.
  const { id, is_active, room_url, access_code, show } = conferenceCall;
  // Completes the message id: an organizer of an active meeting gets
  // "live_stream.join_bar.active.organizer", others the same id without the ending.
  const role = isOrganizer ? '.organizer' : '';
  const address = webAddress(room_url);
  return (
    <Alert
      open
      type="info"
      message={
        <div className="line line--wrap">
          <span>
            <Text
              id={is_active ? `live_stream.join_bar.active${role}` : `live_stream.join_bar.upcoming${role}`}
            />
          </span>
          {address && (
            <>
              <ExternalLink className={buttonClasses({ look: 'accent' })} href={address}>
                <Text id={`live_stream.join_bar.online_${show ? 'studio' : 'meeting'}`} />
              </ExternalLink>
              <span className="small">
                <Text id="live_stream.join_bar.or" />
              </span>
            </>
          )}
          {dialInNumber && (
            <span>
              <Text id="live_stream.join_bar.dial" values={{ number: dialInNumber }} />
            </span>
          )}
          <span>
            {show ? (
              <Text id="live_stream.join_bar.show_id" values={{ showId: show.original_key }} />
            ) : (
              <Text id="live_stream.join_bar.access_code" values={{ accessCode: access_code }} />
            )}
          </span>
          <PopoverAnchor>
            <IconButton icon="arrow-down" label={say('aria-label.popover.open_menu')} />
            <Popover>
              <div className="stack">
                {show && !isGuest && pin && <Text id="live_stream.join_bar.pin" values={{ pin }} />}
                <ExternalLink
                  href={`/participant_call_in_numbers?${new URLSearchParams({ id: String(id) })}`}
                  target="_blank"
                >
                  <Text id="live_stream.join_bar.international_numbers" />
                </ExternalLink>
              </div>
            </Popover>
          </PopoverAnchor>
        </div>
      }
    />
  );
}
