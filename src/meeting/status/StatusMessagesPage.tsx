/*
 * Lists each status entry and its variants, drawn by the same view as in a meeting, under a
 * heading with code and kind.
 */
import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Site, SiteActions } from '@/session/site';
import { Page, PageHead } from '@/ui/frames/Page';
import { getAllMessages } from './getAllMessages';
import { StatusMessageView } from './StatusMessageView';

/** Everything that a meeting can say about itself, for those who look after the texts. */
export function StatusMessagesPage() {
  // The void keeps React from taking what get returns for a cleanup function.
  useEffect(() => void SiteActions.get(), []);
  const macHelp = useStore(Site, () => Site.getInfo('mac_screen_sharing_support_url'));
  // Variants share their message's key, so the list key adds the variant's name. Without onClose
  // there are no close buttons.
  return (
    <Page kind="narrow">
      <PageHead title="InCall Status Messages" />
      <ul className="stack stack--wide">
        {getAllMessages(macHelp).map(({ message, variant }) => (
          <li key={message.key + (variant ?? '')}>
            <h2 className="strong" title={message.key}>
              {message.priority} ({message.type}){variant && ` - ${variant}`}
            </h2>
            <StatusMessageView message={message} />
          </li>
        ))}
      </ul>
    </Page>
  );
}
