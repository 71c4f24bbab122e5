/*
 * Draws one status message as a bar: sign, text and spinner at the start, the ways to act on it at
 * the end. Which message is shown is decided elsewhere: StatusMessageBar passes the current one
 * with a way to close it, and StatusMessagesPage passes each in turn without one.
 */
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { Site } from '@/session/site';
import { Bar } from '@/ui/bar/Bar';
import { Button, buttonClasses } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { Icon } from '@/ui/icon/Icon';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';
import type { StatusMessage } from './StatusMessage';
import './status-message.css';

type Props = {
  message: StatusMessage;
  /** With it, messages that may be dismissed have a close button. */
  onClose?: () => void;
  /** Leaves out what leads to other pages; what mends the fault stays. */
  hideButton?: boolean;
};

/**
 * Shared by the real button and by links that are styled like one, so that they match within the
 * bar.
 */
const quietButton = { look: 'tertiary', size: 'small' } as const;

/** What is wrong, and what to do about it. */
export function StatusMessageView({ message, onClose, hideButton = false }: Props) {
  const say = useMessage();
  // Read through useStore so that the text follows when the name changes; while there is none, an
  // empty string is filled in.
  const service = useStore(Site, () => Site.get('display_name'));
  const { type, priority, content, link, linkFunction, linkUrl, helpUrl } = message;
  // Errors get the alert role, which is meant to be announced at once; other kinds are a status.
  // Among the values, contentValues could replace the code, but not the service or the icons,
  // which come after it. A linkUrl that starts with a slash is made a full address first.
  // hideButton drops that link, but neither the linkFunction button nor the help link.
  return (
    <Bar color={type} className="status-message" role={type === 'error' ? 'alert' : 'status'}>
      <div className="bar__message">
        {/* what lies over the pictures has its sign among the words */}
        {!message.usesOverlay && <Icon name={message.iconName} />}
        <span className="status-message__text">
          <Text
            id={content}
            values={{
              code: String(priority),
              ...message.contentValues,
              service: service ?? '',
              camera_icon: <Icon name="video-camera" size="small" title={say('button_bar.video')} />,
              mic_icon: <Icon name="microphone" size="small" title={say('button_bar.audio')} />,
            }}
          />
        </span>
        {message.showSpinner && <Loading wrapper={false} size="small" />}
      </div>
      <div className="bar__end">
        {link && linkUrl && !hideButton && (
          <ExternalLink
            href={linkUrl.startsWith('/') ? RequestHelper.getFullUrl(linkUrl) : linkUrl}
            target="_blank"
            className={buttonClasses(quietButton)}
          >
            <Text id={link} />
          </ExternalLink>
        )}
        {link && linkFunction && (
          <Button {...quietButton} onClick={linkFunction}>
            <Text id={link} />
          </Button>
        )}
        {helpUrl && (
          <ExternalLink href={helpUrl} target="_blank" className={buttonClasses(quietButton)}>
            <Text id="status_bar.get_help" />
          </ExternalLink>
        )}
        {message.canBeDismissed && onClose && (
          <IconButton icon="remove" size="small" label={say('buttons.close')} onClick={onClose} />
        )}
      </div>
    </Bar>
  );
}
