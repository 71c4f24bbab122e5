/*
 * Shows the chat's general note for an empty room, or, while the call is end-to-end encrypted, an
 * entry that says so and links to the help page. The choice follows ConferenceCall, so it changes
 * if encryption is switched during the call.
 */
import { ListEntry, NoMessageInfo } from '@/chat/rendering';
import { HelpLinks } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { ConferenceCall } from '@/meeting/state';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';

/** What stands in a room where nobody has written yet. */
export function ChatNoMessageInfo() {
  const isEncrypted = useStore(ConferenceCall, ConferenceCall.isE2eeEnabled);
  if (!isEncrypted) return <NoMessageInfo />;
  return (
    <ListEntry className="item--beginning quiet">
      <Text id="chat.info_box.no_message.e2ee" />{' '}
      <ExternalLink href={RequestHelper.getFullUrl(HelpLinks.END_TO_END_ENCRYPTION)} target="_blank">
        <Text id="buttons.learn_more" />
      </ExternalLink>
    </ListEntry>
  );
}
