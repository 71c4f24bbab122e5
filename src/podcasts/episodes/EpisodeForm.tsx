/*
 * Edits an episode's subject, agenda, sound and, if asked to, its time, then hands everything to
 * onSave. Recordings of the given meetings are fetched and listed beside newly dropped files.
 * Removing a recording or adding a file merely notes it in the form's values; the caller carries
 * it out on saving. A blank subject ends the save with an error before onSave is called.
 */
import { useState } from 'react';
import { getTime } from '@/core/formats';
import { localDay } from '@/core/formats/localDay';
import { Platform } from '@/core/platform';
import { type Outcome, RequestHelper, settle } from '@/core/requests';
import type { Recording } from '@/recordings/list';
import { IconButton } from '@/ui/button/IconButton';
import { DateField } from '@/ui/dates';
import { DropZone } from '@/ui/drop/DropZone';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Field } from '@/ui/form/Field';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { formatBytes } from '@/ui/formats';
import { Text, useMessage } from '@/ui/text';
import { useAsked } from '../useAsked';
import { onDay, quartersOf } from './dayTimes';
import { isSound } from './isSound';
import './episodes.css';

export interface EpisodeValues {
  readonly subject: string;
  readonly agenda: string;
  /**
   * Milliseconds since the epoch. The time list uses them as option values, which come back as
   * text and are turned into a number again.
   */
  readonly startTime: number;
  /**
   * In the order they were dropped. The same file may occur twice, so one is taken out by its
   * position rather than by name.
   */
  readonly filesToAdd: readonly File[];
  /** Recordings that were there, and are to go. */
  readonly removed: readonly Recording[];
}

type Props = {
  /**
   * Starting values, read once when the form mounts. A later change of this prop doesn't reach the
   * fields, so a parent that switches to another episode has to mount the form anew, for instance
   * with a different key.
   */
  episode: Pick<EpisodeValues, 'subject' | 'agenda' | 'startTime'>;
  /** The meetings whose recordings are there already, but for those that were left out before. */
  meetings?: readonly number[];
  /**
   * Ids of recordings, not of meetings. They are hidden from the start but not copied into
   * removed, so a caller that stores the full set has to join the two.
   */
  leftOut?: readonly number[];
  /** An existing episode keeps its time. */
  hasTime?: boolean;
  /**
   * Gets the subject as typed: trimming serves just the test for blankness.
   */
  onSave: (values: EpisodeValues) => Promise<Outcome>;
};

const NONE: readonly number[] = [];
/**
 * Answers for one meeting and rejects on failure; the form settles the requests of all its
 * meetings together.
 */
const recordingsOf = (conference_call_id: number) =>
  RequestHelper.getJSON<readonly Recording[]>('/recordings/', { conference_call_id });

/** What an episode is called, when it comes out, and its sound. */
export function EpisodeForm({ episode, meetings = NONE, leftOut = NONE, hasTime = false, onSave }: Props) {
  const say = useMessage();
  const saving = useSaving();
  const [values, setValues] = useState<EpisodeValues>({
    ...episode,
    filesToAdd: [],
    removed: [],
  });
  // Merges into the latest state instead of the rendered one, so that two changes made before the
  // next render don't undo each other. A list given here replaces the old one whole.
  const change = (changes: Partial<EpisodeValues>) => setValues((last) => ({ ...last, ...changes }));
  const { startTime, filesToAdd, removed } = values;
  // Derived from startTime rather than stored, so that the date field and the quarters offered for
  // that day can't drift apart. Picking a date moves startTime through onDay, and the day follows.
  const day = localDay(startTime);

  // Joining the ids gives equal text for equal meetings, "7,9" for [7, 9], even when the parent
  // passes a new array. One failed request fails them all, so a retry is offered rather than a
  // partial list. Promise.all keeps the order of the meetings whichever answers first, and with no
  // meetings it resolves to an empty list without a request.
  const { phase, again } = useAsked(meetings.join(), () =>
    settle(async () => (await Promise.all(meetings.map(recordingsOf))).flat()),
  );
  // Hides what was left out earlier as well as what was removed in this form. Of recordings 4, 5
  // and 6, with 5 in leftOut and 6 just removed, 4 remains.
  const isGone = (id: number) => leftOut.includes(id) || removed.some((one) => one.id === id);
  // Empty until the fetch has succeeded. The numbers shown are places in this filtered list, so
  // they close up when a recording is removed: the third becomes the second.
  const kept = phase.is === 'ready' ? phase.data.filter(({ id }) => !isGone(id)) : [];

  // A new episode can be saved once it has a file, while one with meetings needs no new file. A
  // blank subject doesn't disable saving but is answered with a message. The note on the date
  // compares startTime with the clock at each render and names the time of day just for a later
  // start.
  return (
    <SavingForm
      saving={saving}
      onSave={async () =>
        values.subject.trim() ? onSave(values) : { error: 'past_episodes.error.subject_blank' }
      }
      canSave={meetings.length > 0 || filesToAdd.length > 0}
      back={() => history.back()}
    >
      {hasTime && (
        <div className="pair">
          <Field id="date" label={<Text id="episode_form.date.placeholder" />}>
            {(control) => (
              <DateField
                {...control}
                value={day}
                onChange={(date) => date && change({ startTime: onDay(startTime, date) })}
              />
            )}
          </Field>
          <Field label={<Text id="episode_form.time" />}>
            {(control) => (
              <NativeSelect
                {...control}
                value={startTime}
                onChange={({ target }) => change({ startTime: Number(target.value) })}
              >
                {quartersOf(day).map((time) => (
                  <option key={time} value={time}>
                    {getTime(time, 'h:mm A z')}
                  </option>
                ))}
              </NativeSelect>
            )}
          </Field>
        </div>
      )}
      {hasTime && (
        <p className="quiet">
          <Text
            id={startTime > Date.now() ? 'episode_form.date.later' : 'episode_form.date.at_once'}
            values={{
              date: (
                <b className="strong">
                  {getTime(startTime, { timeZone: false, time: startTime > Date.now() })}
                </b>
              ),
            }}
          />
        </p>
      )}
      <TextField
        id="subject"
        name="subject"
        maxLength={320}
        autoFocus={Platform.isAutoFocusAllowed()}
        label={<Text id="episode_form.subject.placeholder" />}
        value={values.subject}
        onChange={({ target }) => change({ subject: target.value })}
      />
      <Field id="agenda" label={<Text id="episode_form.agenda.placeholder" />}>
        {(control) => (
          <textarea
            {...control}
            name="agenda"
            className="field__input"
            rows={5}
            maxLength={2500}
            value={values.agenda}
            onChange={({ target }) => change({ agenda: target.value })}
          />
        )}
      </Field>
      <section className="stack stack--tight">
        <h2 className="title">
          <Text id="episode_recordings.title" />
        </h2>
        {phase.is === 'failed' && <FetchFailed onRetry={() => void again()} />}
        {kept.map((recording, index) => (
          <div key={recording.id} className="given">
            <span className="strong">
              <Text id="episode_recordings.recording" values={{ index: index + 1 }} />
            </span>
            <RecordingSize recording={recording} />
            <IconButton
              icon="remove"
              size="small"
              label={say('buttons.remove')}
              onClick={() => change({ removed: [...removed, recording] })}
            />
          </div>
        ))}
        {filesToAdd.map((file, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the same file may be there twice
          <div key={index} className="given">
            <span className="strong">{file.name}</span>
            {formatBytes(file.size)}
            <IconButton
              icon="remove"
              size="small"
              label={say('buttons.remove')}
              onClick={() => change({ filesToAdd: filesToAdd.filter((_, place) => place !== index) })}
            />
          </div>
        ))}
        <DropZone
          multiple
          accept=".mp3"
          isFit={isSound}
          icon="podcast"
          title={<Text id="episode_recordings.drop" />}
          note={<Text id="episode_recordings.format" />}
          onDrop={(files) => setValues((last) => ({ ...last, filesToAdd: [...last.filesToAdd, ...files] }))}
        />
      </section>
    </SavingForm>
  );
}

/**
 * Length and size of a recording, or a note that it is being processed as long as its state isn't
 * "published".
 */
function RecordingSize({ recording }: { recording: Recording }) {
  const say = useMessage();
  const { start_time, end_time, size, publishing_state } = recording;
  if (publishing_state !== 'published') return <Text id="show_manager.processing" />;
  // Rounds to whole minutes: 10:00:00 to 10:41:40 is 2,500,000 ms, or 41.67, and gives 42. A
  // missing end and a length under half a minute both give 0, which is passed on as the word
  // "null" instead of a count of minutes. An unknown size becomes empty text, whereas a size of 0
  // is still formatted.
  const minutes = end_time ? Math.round((Date.parse(end_time) - Date.parse(start_time)) / 60_000) : 0;
  return (
    <Text
      id="episode_recordings.duration_and_size"
      values={{
        duration: minutes ? say('call_summary.minutes', { minutes }) : 'null',
        filesize: size == null ? '' : formatBytes(size),
      }}
    />
  );
}
