/*
 * Two buttons that copy an address and then confirm it. Both take a copied flag from useCopy,
 * which swaps icon and label, and pass it to CopiedNote. The first is given its address and shows
 * a short form of it; the second asks for the address only when pressed.
 */
import { Button } from '@/ui/button/Button';
import { CopiedNote, useCopy } from '@/ui/copy';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { Tooltip } from '@/ui/tooltip/Tooltip';

/**
 * What is copied is url; shortUrl is only for showing.
 */
type Props = { url: string; shortUrl: string; className?: string };

/** An address that a press copies. */
export function CopyLinkBox({ url, shortUrl, className }: Props) {
  const [copied, copy] = useCopy();
  return (
    <div className={className}>
      <Button size="small" look="secondary" block onClick={() => void copy(url)}>
        <Icon name={copied ? 'check' : 'copy'} size="small" />
        <span className="call-card__link fs-exclude">
          {copied ? <Text id="dashboard.meeting_details.copy_url.confirm" /> : shortUrl}
        </span>
        <span className="unseen">
          <Text id="share_button.copy_link" />
        </span>
      </Button>
      <CopiedNote copied={copied} />
    </div>
  );
}

/** Copies where a stream can be watched. `optionText` is asked when somebody presses. */
export function CopyStreamLinkButton({
  optionText,
  block = true,
}: {
  /**
   * Called inside the click handler, so the address is the one that holds at that moment, not at
   * the last render.
   */
  optionText: () => string;
  /**
   * Without it only the icon is visible; the tooltip and the aria-label then say what the button
   * does.
   */
  block?: boolean;
}) {
  const say = useMessage();
  const [copied, copy] = useCopy();
  // Serves as both aria-label and visible text, so the two change together.
  const label = copied ? 'button_bar.copied' : 'button_bar.copy_stream_link';
  const icon = <Icon name={copied ? 'check' : 'copy'} size="small" />;
  return (
    <>
      <Tooltip text="button_bar.copy_stream_link" disabled={block || copied}>
        <Button
          size="small"
          look="secondary"
          block={block}
          aria-label={say(label)}
          onClick={() => void copy(optionText())}
        >
          {icon}
          {block && <Text id={label} />}
        </Button>
      </Tooltip>
      <CopiedNote copied={copied} />
    </>
  );
}
