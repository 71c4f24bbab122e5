/*
 * Renders a download control as a glyph, or as a glyph with words. In the phone shell it is a
 * button that hands the link and the file name to RequestHelper; elsewhere it is an external link
 * that opens in a new tab. Both share the same look, accessible name and content.
 */
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { type ButtonType, buttonClasses } from '@/ui/button/Button';
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text, useMessage } from '@/ui/text';

type Props = {
  downloadLink: string | undefined;
  fileName: string;
  /** Words beside the glyph. */
  label?: boolean;
  buttonStyle?: ButtonType;
};

/** Saves a file: in the phone app through its own dialog. */
export function DownloadButton({ downloadLink = '', fileName, label = false, buttonStyle }: Props) {
  const say = useMessage();
  const look = label
    ? buttonClasses({ look: buttonStyle ?? 'tertiary' })
    : classes('button', 'button--icon', 'button--small');
  // The file name is part of the accessible name, so that several of these buttons can be told
  // apart.
  const name = { className: look, 'aria-label': `${say('docshare.button.download')} ${fileName}` };
  const content = (
    <>
      <Icon name="download" size="small" />
      {label && <Text id="docshare.button.download" />}
    </>
  );
  if (Platform.isPhoneShell())
    return (
      <button type="button" {...name} onClick={() => void RequestHelper.downloadFile(downloadLink, fileName)}>
        {content}
      </button>
    );
  return (
    <ExternalLink {...name} href={downloadLink} target="_blank" title={say('docshare.button.download')}>
      {content}
    </ExternalLink>
  );
}
