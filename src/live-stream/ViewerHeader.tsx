/*
 * Draws the bar above a live stream. Id and subject are read from the ConferenceCall store; the id
 * goes to useStartTime, and the subject serves both as document title and as heading. Whether the
 * stream is a webinar and whether it has chat decide which commands get a button, while full
 * screen is offered either way. A button takes its whole look from its command and hands the press
 * back to it, so nothing here keeps state of its own.
 */
import { useStore } from '@/core/dispatcher';
import {
  type Command,
  toggleChat,
  toggleFullScreen,
  toggleParticipants,
  togglePolls,
  useCommand,
} from '@/meeting/commands';
import { CompactCallLogo, RunningTime, useStartTime } from '@/meeting/header';
import { ConferenceCall } from '@/meeting/state';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';

function HeaderButton({ command }: { command: Command }) {
  const say = useMessage();
  const look = useCommand(command);
  // A command without a look has no button at all, unlike an impossible one, which is shown
  // disabled. Both hooks stand above this return, because their order must be the same in every
  // render.
  if (!look) return null;
  // A number above 0 is shown as a figure and true as a bare dot. Anything else, 0 included, falls
  // through to the count.
  const { badge, count } = look;
  const tooltip = look.tooltip ?? look.label;
  // The title attribute takes only a string, so a tooltip of another kind gives way to the label.
  const title = typeof tooltip === 'string' ? say(tooltip) : say(look.label);
  return (
    <button
      type="button"
      className="room__fact"
      title={title}
      aria-pressed={look.state === undefined ? undefined : look.state === 'open'}
      disabled={!look.isPossible}
      onClick={() => command.press()}
    >
      <Icon name={look.icon} size="small" />
      <span className="room__word">
        <Text id={look.label} />
      </span>
      {typeof badge === 'number' && badge > 0 ? (
        <span className="badge">{badge}</span>
      ) : badge === true ? (
        <span className="badge badge--live" aria-hidden="true" />
      ) : (
        count
      )}
    </button>
  );
}

/** What is on, since when, and the ways to take part in what is written and asked. */
export function ViewerHeader({ isWebinar, hasChat }: { isWebinar: boolean; hasChat: boolean }) {
  const [id, subject] = useStore(ConferenceCall, () => [
    ConferenceCall.get('id'),
    ConferenceCall.get('subject'),
  ]);
  useStartTime(id, true, true);
  return (
    <header className="room__head">
      {subject && <title>{subject}</title>}
      <CompactCallLogo />
      <h1 className="live-stream__subject fs-exclude">{subject}</h1>
      <span className="room__fact room__fact--live live-stream__live">
        <span className="badge badge--live" aria-hidden="true" />
        <Text id="live_stream.live" />
      </span>
      <span className="room__fact">
        <RunningTime />
      </span>
      <span className="room__end" />
      {isWebinar && <HeaderButton command={toggleParticipants} />}
      {hasChat && <HeaderButton command={toggleChat} />}
      {hasChat && <HeaderButton command={togglePolls} />}
      <HeaderButton command={toggleFullScreen} />
    </header>
  );
}
