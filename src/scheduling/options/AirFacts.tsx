/*
 * Turns the settings of a planned meeting into pairs of term and description, to be read and not
 * changed. Webinars and other meetings have separate sets of lines: a webinar shows practice mode
 * and chat, any other meeting its recording, streaming and episode. A line whose setting is off is
 * left out, except for practice mode, which is stated either way.
 */
import type { ReactNode } from 'react';
import type { ChatMode, RecordType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import type { MessageId } from '@/locales';
import { Text } from '@/ui/text';
import { mayStreamByItself } from './streamsByItself';
import './facts.css';

/**
 * A fragment and no element around the pair, so that `dt` and `dd` become direct children of the
 * caller's list.
 */
const Fact = ({ name, children }: { name: MessageId; children: ReactNode }) => (
  <>
    <dt>
      <Text id={name} />
    </dt>
    <dd>{children}</dd>
  </>
);

type Props = {
  isWebinar: boolean;
  autoRecord: boolean;
  autoRecordType: RecordType;
  autoStream: boolean;
  becomesEpisode: boolean;
  /**
   * Read for webinars only; without a mode the line is missing.
   */
  chat: ChatMode | null | undefined;
};

/**
 * What a meeting keeps and sends out without anybody starting it: its host reads this before it is planned, and after.
 * The lines belong into a `dl` of the class "facts".
 */
export function AirFacts({ isWebinar, autoRecord, autoRecordType, autoStream, becomesEpisode, chat }: Props) {
  // Asked before the branch for webinars, though they don't use it, because hooks must run in the
  // same order on each render.
  const mayStream = useStore(Features, () => mayStreamByItself({ autoRecord, autoRecordType }));
  // The streaming setting is read in reverse here: a webinar that streams by itself has its
  // practice mode shown as disabled.
  if (isWebinar)
    return (
      <>
        <Fact name="schedule.summary.practice_mode">
          <Text id={`schedule.summary.practice_mode.${autoStream ? 'disabled' : 'enabled'}`} />
        </Fact>
        {chat && (
          <Fact name="schedule.summary.chat_mode">
            <Text id={`schedule.summary.chat_mode.${chat}`} />
          </Fact>
        )}
      </>
    );
  // The wish to stream may be set while the features or the kind of recording don't allow it, so
  // both are needed for the line.
  return (
    <>
      {autoRecord && (
        <Fact name="schedule.recording.title">
          <Text id={`auto_record_type.${autoRecordType}`} />
        </Fact>
      )}
      {autoStream && mayStream && (
        <Fact name="schedule.recording.live">
          <Text id="schedule.recording.live.by_itself" />
        </Fact>
      )}
      {becomesEpisode && (
        <Fact name="schedule.recording.podcast">
          <Text id="schedule.recording.podcast.episode" />
        </Fact>
      )}
    </>
  );
}
