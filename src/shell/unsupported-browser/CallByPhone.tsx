import { Paths } from '@/core/constants';
import { buttonClasses } from '@/ui/button/Button';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';

interface Props {
  /** The meeting that people may call in to. */
  conferenceId?: number | string | null | undefined;
  /** It is the best way that there is, or the only one. */
  isFirst: boolean;
}

/** Leads to the telephone numbers, which need no browser that can hold a meeting. */
export const CallByPhone = ({ conferenceId, isFirst }: Props) => (
  <ExternalLink
    className={buttonClasses({ look: isFirst ? 'primary' : 'tertiary' })}
    href={Paths.DIAL_IN_NUMBERS + (conferenceId ? `?id=${conferenceId}` : '')}
    target="_blank"
  >
    <Text id="unsupported_browser.footer.join" />
  </ExternalLink>
);
