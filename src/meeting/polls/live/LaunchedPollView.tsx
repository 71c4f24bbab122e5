/*
 * Renders one poll that has been started, to suit its state and the viewer. Participants get the
 * answers as buttons while it runs; moderators at any time, and participants once it is over, get
 * the results. The checkbox for sharing and the button for ending only call PollActions, and what
 * is shown changes when the store brings the altered poll. Whether names are shown is the one
 * thing kept here, so it is forgotten on unmounting.
 */
import { useId, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { ParticipantStore } from '@/meeting/state';
import { Badge } from '@/ui/badge/Badge';
import { Button } from '@/ui/button/Button';
import { classes } from '@/ui/classes';
import { Checkbox } from '@/ui/form/Checkbox';
import { Text } from '@/ui/text';
import type { PollQuestion } from '../PollQuestion';
import { PollActions } from './PollActions';
import { PollResults } from './PollResults';
import { PollVote } from './PollVote';

/** How many people can vote: those who watch the stream too. */
const countVoters = () =>
  ParticipantStore.getActiveParticipants().filter((one) => !one.isModerator).length +
  ParticipantStore.getStreamingAttendeesCount();

/** How far it is. */
function State({ poll: { active, participant_count: count }, isModerator }: Props) {
  // Stands before the early returns because a hook must run at each render, whichever text is
  // chosen below.
  const voters = useStore(ParticipantStore, countVoters);
  // With 7 votes and 5 voters still present this reads 7 of 7 rather than 7 of 5. A moderator
  // whose poll brings no count yet gets the plain text for a running poll.
  if (active && isModerator && count !== undefined)
    // some may have voted and left
    return <Text id="polls.voted_of" values={{ count, all: Math.max(count, voters) }} />;
  if (active) return <Text id="button_bar.poll_in_progress" />;
  // Only a missing count ends here: a count of 0 goes on and is shown as such.
  if (count === undefined) return <Text id="polls.ended" />;
  return (
    <>
      <Text id="button_bar.poll_ended" />, <Text id="button_bar.count_votes" values={{ count }} />
    </>
  );
}

type Props = { poll: PollQuestion; isModerator: boolean };

/** A poll that runs or is over: people vote in it, and moderators watch, share the results and end it. */
export function LaunchedPollView({ poll, isModerator }: Props) {
  // Several ended polls can stand in the panel together, so the heading that labels the section
  // needs an id of its own in each.
  const name = useId();
  const { question, active, anonymous_voting: isSecret, show_everyone_results: isShared } = poll;
  // The starting value is taken at the first render only. Should the poll become anonymous later,
  // the check of isSecret where the results are rendered still withholds the names.
  const [showsNames, setShowsNames] = useState(!isSecret);
  return (
    <section className={classes('poll', !active && 'poll--ended')} aria-labelledby={name}>
      <Badge {...(active && { kind: 'live' })}>
        <State poll={poll} isModerator={isModerator} />
      </Badge>
      <h3 id={name} className="poll__asked fs-exclude">
        {question}
      </h3>
      {active && !isModerator ? (
        <PollVote poll={poll} />
      ) : (
        <PollResults poll={poll} showsNames={isModerator && showsNames && !isSecret} />
      )}
      {isModerator && (
        <div>
          <Checkbox
            id={`showEveryoneResults-${poll.id}`}
            checked={isShared}
            onChange={() => void PollActions.save({ ...poll, show_everyone_results: !isShared })}
          >
            <Text id="schedule.poll.show_everyone_results" />
          </Checkbox>
          {!isSecret && (
            <Checkbox checked={showsNames} onChange={() => setShowsNames(!showsNames)}>
              <Text id="schedule.poll.show_me_voter_names" />
            </Checkbox>
          )}
        </div>
      )}
      {!isModerator && !active && !isShared && (
        <p className="small quiet">
          <Text id="polls.hosts_only" />
        </p>
      )}
      {isSecret && isModerator && (
        <p className="small quiet">
          <Text id="polls.secret" />
        </p>
      )}
      {active && isModerator && (
        <p>
          <Button id="endPoll" onClick={() => void PollActions.end(poll)}>
            <Text id="button_bar.end_poll" />
          </Button>
        </p>
      )}
    </section>
  );
}
