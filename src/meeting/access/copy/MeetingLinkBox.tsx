import { Paths } from '@/core/constants';
import { RequestHelper } from '@/core/requests';
import { useSession } from '@/ui/contexts';
import { CopiedNote, useCopy } from '@/ui/copy';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { Tooltip } from '@/ui/tooltip/Tooltip';
import './meeting-link-box.css';

type Props = {
  url: string;
  /** The meeting's id; in a breakout room, the main meeting's. */
  primaryId?: number | null | undefined;
  /** The key of the show that the meeting belongs to: then the link leads to where it can be watched. */
  showOriginalKey?: string | null | undefined;
  className?: string;
};

/** A meeting's address, which a press copies. Those who came by single sign-on share none. */
export function MeetingLinkBox({ url, primaryId, showOriginalKey, className }: Props) {
  const { sso } = useSession();
  const [copied, copy] = useCopy();
  if (sso) return null;
  const link = showOriginalKey ? RequestHelper.getFullUrl(`${Paths.PUBLIC_EPISODE}/${primaryId}`) : url;
  return (
    <p className={`link-box ${className ?? ''}`}>
      {showOriginalKey && (
        <span className="quiet">
          <Text id="how_to_join.link_for_live_stream_viewer" />{' '}
        </span>
      )}
      <Tooltip
        placement="bottom"
        disabled={copied}
        text={showOriginalKey ? 'how_to_join.copy_link_for_live_stream' : 'buttons.copy_meeting_link'}
      >
        <Link className="link-box__address fs-exclude" onClick={() => void copy(link)}>
          {copied ? <Text id="dashboard.meeting_details.copy_url.confirm" /> : link}
          <Icon name={copied ? 'check' : 'copy'} size="small" />
        </Link>
      </Tooltip>
      <CopiedNote copied={copied} />
    </p>
  );
}
