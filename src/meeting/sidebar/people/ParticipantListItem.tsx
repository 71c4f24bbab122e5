/*
 * Draws one person's row from their record, together with what the viewer's role and the place of
 * the sidebar allow. The name is worked out once and serves both the avatar and the written name.
 * RowWords adds a hidden description and ties it to the surrounding row, which belongs to the list
 * and not to this component.
 */
import { memo, useId } from 'react';
import { useStore } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone';
import { letIn } from '@/meeting/commands';
import { isTurnedAway } from '@/meeting/commands/participants/rights';
import { type ParticipantRecord, ParticipantStore } from '@/meeting/state';
import { Avatar } from '@/ui/avatar';
import { About } from '@/ui/button/About';
import { classes } from '@/ui/classes';
import { Text, useMessage } from '@/ui/text';
import { useSidebarPlace } from '../SidebarPlace';
import { CommandLink } from './CommandLink';
import { ParticipantConnectionIcon } from './ParticipantConnectionIcon';
import { ParticipantName } from './ParticipantName';
import { ParticipantNote } from './ParticipantNote';
import { ParticipantPasscodeLabel } from './ParticipantPasscodeLabel';
import { ParticipantTileControls } from './ParticipantTileControls';

/** The row's name says who it is. Whoever goes from row to row by keyboard also hears how they take part. */
function RowWords({ participant }: { participant: ParticipantRecord }) {
  const say = useMessage();
  const id = useId();
  const { isModerator, handRaised, isOnCall, isMuted } = participant;
  // A muted moderator on the call whose hand is down gives the words for moderator and muted,
  // joined by a comma; what is false drops out. Somebody who isn't on the call gets no word about
  // muting.
  const words = [
    isModerator && say('participants.moderator'),
    handRaised && say('participants.hand_raised'),
    isOnCall && say(isMuted ? 'participants.muted' : 'participants.unmuted'),
  ];
  // The text is hidden from view, yet aria-describedby may still point to it. React calls the ref
  // with null when the span goes, and there may be no row around it: the optional calls cover
  // both.
  return (
    <span
      id={id}
      hidden
      // the list's own rows take no description
      ref={(place) => place?.closest('[role="row"]')?.setAttribute('aria-describedby', id)}
    >
      {words.filter(Boolean).join(', ')}
    </span>
  );
}

/** A person's line: who they are, how they take part, and what can be done. */
export const ParticipantListItem = memo(({ participant }: { participant: ParticipantRecord }) => {
  // memo compares the record by identity, so a row is drawn again when it gets a new record object
  // or when something it reads here changes. A record altered in place would go unnoticed.
  const { isLiveStream } = useSidebarPlace();
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  const { activeHuman, isStreaming, isCurrent, picture_url, e164_ani } = participant;
  // The name depends on who is looking: the viewer's role goes into it, so a change of role can
  // change the names in the list.
  const name = useStore(PhoneNumberDisplay, () =>
    PhoneNumberDisplay.displayCallerIdByRole(participant, isModerator),
  );
  return (
    <About>
      {(nameId) => (
        <div className={classes('person', !activeHuman && !isStreaming && 'person--away')}>
          <Avatar name={name} src={picture_url} e164_ani={e164_ani} />
          <span className="person__name fs-exclude">
            <span className="people__name" id={nameId}>
              <ParticipantName participant={participant} name={name} />
              {isCurrent && <Text id="participants.you.parentheses" />}
              <ParticipantConnectionIcon participant={participant} />
            </span>
            <span className="people__note small quiet">
              <ParticipantNote participant={participant} />
              <ParticipantPasscodeLabel participant={participant} isModerator={isModerator} />
            </span>
          </span>
          <RowWords participant={participant} />
          {isTurnedAway(participant) && <CommandLink command={letIn} subject={participant.id} />}
          {!isLiveStream && <ParticipantTileControls participant={participant} />}
        </div>
      )}
    </About>
  );
});
