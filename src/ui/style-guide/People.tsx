/*
 * Renders a waiting room, a list of people with avatars in several sizes, and two chat messages,
 * all from fixed sample data. Some people get a picture through `face` and others get no `src`, so
 * both looks of an avatar can be compared. Icons, badges and buttons are passed as children of
 * Person, which leaves their order and number to the caller. The buttons carry no handlers here.
 */
import { AssetPath } from '@/core/platform';
import { Avatar } from '../avatar/Avatar';
import { ParticipantIconButton } from '../avatar/ParticipantIconButton';
import { Person } from '../avatar/Person';
import { Badge } from '../badge/Badge';
import { Button } from '../button/Button';
import { Card } from '../card/Card';
import { Icon } from '../icon/Icon';
import { ChatMessage } from '../message/ChatMessage';

/**
 * Builds the path from the file's name, not the displayed name: 'ines' becomes
 * /images/people/ines.svg#face before AssetPath.getPath turns it into the address to load. The
 * part after # points at the element with that id inside the SVG.
 */
const face = (name: string) => AssetPath.getPath(`/images/people/${name}.svg#face`);

/**
 * The "(2)" in the waiting room's title is plain text, so it has to be changed by hand when a
 * Person is added to or taken from that card. The icons are given titles because they have no text
 * beside them to tell what they mean.
 */
export function People() {
  return (
    <>
      <Card
        title="Waiting room (2)"
        waiting
        end={
          <Button look="clear" size="xsmall">
            Admit all
          </Button>
        }
      >
        <Person name="Amara Okafor" strong>
          <ParticipantIconButton iconName="chat" translatedText="Send message" />
        </Person>
        <div className="person__do">
          <Button look="tertiary">Allow entry</Button>
          <button type="button" className="link">
            Deny entry
          </button>
        </div>
        <Person name="Jonas Weber" strong>
          <ParticipantIconButton iconName="chat" translatedText="Send message" />
        </Person>
      </Card>
      <Card title="People">
        <Person name="Hanna Berg" src={face('hanna')}>
          <Icon name="moderator" size="small" title="Moderator" />
          <Icon name="microphone-slash" size="small" title="Muted" />
        </Person>
        <Person name="Ines Duarte" src={face('ines')}>
          <Badge kind="waiting" label="Hand up">
            <Icon name="hand" />
          </Badge>
          <Icon name="microphone" size="small" title="Speaking" />
        </Person>
        <Person name="Oskar Lund" />
        <div className="line">
          <Avatar name="Hanna Berg" src={face('hanna')} size="portrait" />
          <Avatar name="Priya Nair" size="large" badgeText="3" />
          <Avatar name="Sam Ode" size="medium" />
          <Avatar name="Elif Kaya" size="small" />
        </div>
      </Card>
      <Card title="Message">
        <p className="message__day">Tue, Oct 14, 2025</p>
        <ChatMessage name="Kwame Boateng" src={face('kwame')} to="to everyone" time="9:39 AM">
          <p>Could you share it after Marta?</p>
        </ChatMessage>
        <ChatMessage name="Oskar Lund" to="to everyone" time="9:42 AM">
          <p>On a train, so no camera today.</p>
        </ChatMessage>
      </Card>
    </>
  );
}
