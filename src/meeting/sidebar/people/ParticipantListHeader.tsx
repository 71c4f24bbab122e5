/*
 * Draws the links above the list of people. Muting and unmuting are there for those who lead,
 * inviting wherever its command has a look; the two are decided apart, so somebody who doesn't
 * lead may still invite. The mute links only call up what InCallModalActions shows, while the
 * invite link presses its command directly.
 */
import { toggleInvite, useCommand } from '@/meeting/commands';
import { leads } from '@/meeting/commands/participants/rights';
import { InCallModalActions } from '@/meeting/state';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Link } from '@/ui/link/Link';
import { Text, useMessage } from '@/ui/text';

/** What moderators do with everybody at once. */
export function ParticipantListHeader() {
  const say = useMessage();
  // The look only decides whether the link is there; its words are fixed below.
  const invite = useCommand(toggleInvite);
  return (
    <p className="links people__all">
      {leads() && (
        <>
          <Link onClick={InCallModalActions.showMuteAll}>
            <Text id="participant_list.mute_all" />
          </Link>
          <Link onClick={InCallModalActions.showUnmuteAll}>
            <Text id="participant_list.unmute_all" />
          </Link>
        </>
      )}
      {invite && (
        <UiMapElement id={UI_MAP_IDS.SIDEBAR__PARTICIPANT_LIST__HEADER__INVITE}>
          <Link
            aria-label={say('aria-label.sidebar.participant_list.invite')}
            onClick={() => toggleInvite.press()}
          >
            <Text id="participant_list.invite" />
          </Link>
        </UiMapElement>
      )}
    </p>
  );
}
