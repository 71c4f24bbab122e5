/*
 * Lays out a coming meeting with its title, time, actions and preview. The list entry supplies
 * what can be drawn at once, while usePreview fetches the rest and passes it to both the actions
 * and the body. A webinar gets a wide article and other meetings a side panel, built around the
 * same two pieces.
 */
import { IconButton } from '@/ui/button/IconButton';
import { Panel } from '@/ui/frames/Panel';
import { useMessage } from '@/ui/text';
import type { UpcomingConferenceEntry } from '@/upcoming';
import { CallPreview } from './CallPreview';
import { MeetingSpan } from './MeetingTimes';
import { PreviewActions } from './PreviewActions';
import { usePreview } from './usePreview';

type Props = { conference: UpcomingConferenceEntry; close: () => void };

/** A coming meeting beside the list: what it is, and what can be done with it. A webinar has many people to show. */
export function ConferencePreview({ conference, close }: Props) {
  const say = useMessage();
  const { id, subject, is_webinar, participant, recurring } = conference;
  // Being the organizer decides whether the people are requested at all, and an organizer's
  // webinar also asks for its registration address.
  const { preview, hasFailed, retry } = usePreview(id, participant.call_organizer, is_webinar);
  const actions = <PreviewActions conference={conference} details={preview?.conference} />;
  const content = (
    <CallPreview preview={preview} hasFailed={hasFailed} retry={retry} recurring={Boolean(recurring)} />
  );
  if (!is_webinar)
    return (
      <Panel title={<MeetingSpan conference={conference} />} onClose={close}>
        <div className="opened">
          <h2 className="title fs-exclude">{subject}</h2>
          {actions}
        </div>
        {content}
      </Panel>
    );
  return (
    <article>
      <header className="opened opened--wide">
        <IconButton className="opened__close" icon="remove" label={say('buttons.close')} onClick={close} />
        <h2 className="display fs-exclude">{subject}</h2>
        <p className="lead">
          <MeetingSpan conference={conference} />
        </p>
        {actions}
      </header>
      {content}
    </article>
  );
}
