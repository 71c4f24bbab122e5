/*
 * Hints for people who must open the meeting in another browser: both offer a button that copies
 * the address of the present page, and their words depend on whether the app was offered before.
 */
import { Platform } from '@/core/platform';
import { CopyDetailsButton } from '@/meeting/access';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';

/**
 * Takes the whole address, with query and hash, as it is when the button is drawn.
 */
const CopyAddressButton = () => (
  <CopyDetailsButton
    style="tertiary"
    size="small"
    showIcon={false}
    buttonMessage="unsupported_browser.body.description.copy_url"
    clipboardText={location.href}
  />
);

interface Props {
  /** The app was offered first: this is the other way. */
  hasApp: boolean;
}

/** On a phone where only Safari can join. */
export function CopyUrlHint({ hasApp }: Props) {
  return (
    <p className="line line--wrap">
      <Text
        id={
          hasApp
            ? 'unsupported_browser.body.description.or_copy_paste_safari'
            : 'unsupported_browser.body.description.copy_paste_safari'
        }
      />
      <CopyAddressButton />
    </p>
  );
}

/**
 * Without the app there is only the button, with no words before it. The download link needs both
 * the app offer and an address in the deployment; otherwise its whole paragraph stays away, so
 * that no sentence ends without its link.
 */
export function ChromeCopyHint({ hasApp }: Props) {
  const { browserDownloadUrl } = Platform.deployment;
  return (
    <>
      <p className="line line--wrap">
        {hasApp && <Text id="unsupported_browser.body.description.copy_paste" />}
        <CopyAddressButton />
      </p>
      {hasApp && browserDownloadUrl && (
        <p>
          <Text id="unsupported_browser.body.description.join_with" />
          <ExternalLink href={browserDownloadUrl} target="_blank">
            <Text id="unsupported_browser.body.description.google_chrome" />
          </ExternalLink>
        </p>
      )}
    </>
  );
}
