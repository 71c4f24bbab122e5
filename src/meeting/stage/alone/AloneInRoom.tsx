/*
 * Fills the stage for somebody who is alone, in one of two ways. If anybody sits in a breakout
 * room, a note says so and may offer the command that manages the rooms; otherwise WayIn shows the
 * address, a button to copy it, one to invite people, and the details for connecting. Commands
 * decide whether their buttons appear, and the stores supply the rest.
 */
import { Fragment } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { ConnectInfoList } from '@/meeting/access/ConnectInfoList';
import { manageRooms } from '@/meeting/breakout/manageRooms';
import { toggleInvite, useCommand } from '@/meeting/commands';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { useSession } from '@/ui/contexts';
import { CopiedNote, useCopy } from '@/ui/copy';
import { Text } from '@/ui/text';
import './alone-in-room.css';

/** The address as people read it aloud. It breaks between its parts rather than within them. */
const Address = ({ url }: { url: string }) =>
  url
    .replace(/^https?:\/\//, '')
    .split(/(?=\/)/)
    .map((part, place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the parts of one address stay in their places
      <Fragment key={place}>
        {place > 0 && <wbr />}
        {part}
      </Fragment>
    ));

/** A note that the people who were here sit in the breakout rooms, and come back. */
function EveryoneInBreakouts() {
  const rooms = useCommand(manageRooms);
  // The button is left out both when the command isn't offered and when it is offered but not
  // possible now; the heading stays in either case.
  return (
    <section className="alone">
      <h2 className="display">
        <Text id="meeting_information_card.in_breakouts" />
      </h2>
      {rooms?.isPossible && (
        <div>
          <Button size="large" icon="breakout" onClick={() => manageRooms.press()}>
            <Text id="breakout_admin_modal.title" />
          </Button>
        </div>
      )}
    </section>
  );
}

/** A host who is alone sees first how others come in. */
export function AloneInRoom() {
  // The store is watched, so the view changes as people go to the breakout rooms or come back.
  // WayIn is unmounted meanwhile and starts afresh, without its note that something was copied.
  const hasRooms = useStore(ParticipantStore, ParticipantStore.isAnybodyInBreakout);
  return hasRooms ? <EveryoneInBreakouts /> : <WayIn />;
}

function WayIn() {
  const { sso } = useSession();
  const [copied, copy] = useCopy();
  // Just the presence of this command is checked below, not isPossible, unlike the one for
  // breakout rooms.
  const invite = useCommand(toggleInvite);
  const url = useStore(ConferenceCall, ConferenceCall.getURL);
  const own = useStore(ConferenceCall, () => ConferenceCall.get('participant'));
  const isSecured = useStore(ConferenceCall, ConferenceCall.isSecured);
  const isEndToEnd = useStore(ConferenceCall, ConferenceCall.isE2eeEnabled);
  const hasDialIn = useStore(Features, () => Features.enabled('FEATURE_FLAG_DIAL_IN_INSTRUCTIONS'));
  // whoever came by single sign-on shares no address
  const link = sso ? undefined : url;
  // Without a link both the address and the copy button go, and the invite button takes the
  // primary look in their place. Address splits before each slash and keeps the slash with what
  // follows: 'a/b/c' becomes 'a', '/b' and '/c', with two places to break. Instructions for
  // dialling in need their feature flag and a meeting without end-to-end encryption. The codes
  // stay undefined while there is no own participant.
  return (
    <section className="alone">
      <div>
        <h2 className="lead">
          <Text id="meeting_information_card.title" />
        </h2>
        {link && (
          <p className="poster alone__address fs-exclude">
            <Address url={link} />
          </p>
        )}
      </div>
      <div className="line line--wrap">
        {link && (
          <Button size="large" icon={copied ? 'check' : 'copy'} onClick={() => void copy(link)}>
            <Text id="buttons.copy_meeting_link" />
          </Button>
        )}
        {invite && (
          <Button
            size="large"
            look={link ? 'secondary' : 'primary'}
            icon="user-add"
            onClick={() => toggleInvite.press()}
          >
            <Text id="meeting_information_card.add_people.button" />
          </Button>
        )}
        <CopiedNote copied={copied} />
      </div>
      <ConnectInfoList
        accessCode={own?.conference_code}
        isForOthers
        isSecured={isSecured}
        securityCode={own?.security_code}
        dialInInstructions={hasDialIn && !isEndToEnd}
      />
    </section>
  );
}
