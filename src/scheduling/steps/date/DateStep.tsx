/*
 * Asks for the subject, day, time and duration of a meeting and puts them into the form through
 * SchedulingDetailsActions. The subject field is uncontrolled: the form gets the trimmed text
 * while the field keeps its own, so "Team " is stored as "Team" and the space is still there for
 * the next word. DurationSelect sits inside the sentence that WhenText makes, and InvalidStart
 * reads the same form to tell why a start can't stand. The subject's error waits for wasPressed;
 * the one about the start doesn't.
 */
import { useState } from 'react';
import { getTime } from '@/core/formats';
import { Platform } from '@/core/platform';
import { classes } from '@/ui/classes';
import { useAccount } from '@/ui/contexts';
import { Icon } from '@/ui/icon/Icon';
import { usePhoneLayout } from '@/ui/layout/usePhoneLayout';
import { Link } from '@/ui/link/Link';
import { late } from '@/ui/loading/late';
import { Text, useMessage } from '@/ui/text';
import { durationText, SchedulingDetailsActions, useSchedulingForm, WhenText } from '../../details';
import { TimeOfDaySelect } from '../../time-of-day';
import type { AskProps } from '../../wizard/Step';
import { recurring } from '../recurring/recurring';
import { DayChoice } from './DayChoice';
import { dateTitle } from './dateTitle';
import { DURATION_OPTIONS } from './durations';
import './date-step.css';

const TimeZoneChoice = late(async () => (await import('../../time-zones')).TimeZoneChoice);

const MAX_SUBJECT = 338;

/** What it is about, and when. */
export function DateStep({ wasPressed, open }: AskProps) {
  const say = useMessage();
  const form = useSchedulingForm();
  // Comparing zones takes the place of both the days and the times. They may unmount without loss,
  // since the chosen start lives in the form and not in them.
  const [isComparing, setComparing] = useState(false);
  const isPhone = usePhoneLayout();
  // Without wasPressed a form that has just opened would greet people with an error. The same flag
  // renders the paragraph with the id subject-error, so aria-describedby never points to an
  // element that isn't there.
  const isNameless = wasPressed && !form.isSubjectValid();
  return (
    <>
      <h1 className="unseen">
        <Text id={dateTitle()} />
      </h1>
      <label
        className={classes(
          'subject',
          isNameless && 'subject--error',
          (form.get('subject') ?? '').length > 28 && 'subject--long',
        )}
      >
        <input
          id="subject"
          className="poster fs-exclude"
          aria-label={say('schedule.date.subject')}
          aria-invalid={isNameless || undefined}
          aria-describedby={isNameless ? 'subject-error' : undefined}
          placeholder={say('schedule.date.subject.placeholder')}
          maxLength={MAX_SUBJECT}
          autoComplete="off"
          // biome-ignore lint/a11y/noAutofocus: the first thing to say on a page that asks for it
          autoFocus={Platform.isAutoFocusAllowed()}
          // The name that it has by itself makes way for what people type.
          onFocus={({ target }) => {
            // Only the name that the form gave by itself is selected as a whole, so that the first
            // key replaces it. Any other text keeps its caret, or a click into it would put the
            // whole subject at risk.
            if (target.value !== form.get('usualSubject')) return;
            target.setSelectionRange(0, target.value.length, 'backward');
            // its first words are the ones in sight, also when the field has only just come
            requestAnimationFrame(() => {
              // Waits for the next frame, as focus and selection may still scroll the field after
              // this handler.
              target.scrollLeft = 0;
            });
          }}
          defaultValue={form.get('subject')}
          onChange={({ target }) => SchedulingDetailsActions.setSubject(target.value.trim())}
        />
      </label>
      {isNameless && (
        <p id="subject-error" className="small wrong" role="alert">
          <Text id="schedule.subject.empty_subject" />
        </p>
      )}
      {isComparing ? (
        <TimeZoneChoice />
      ) : (
        <div className="when">
          <DayChoice />
          <TimeOfDaySelect
            className="when__times"
            selectedDate={form.get('startDateTime')}
            timeZone={form.get('timeZone')}
            value={form.get('startDateTime')}
            isAllowed={(moment) => form.isStartDateTimeValid(moment)}
            onChange={SchedulingDetailsActions.setStartDateTime}
          />
        </div>
      )}
      <p className="so">
        <span>
          <WhenText duration={<DurationSelect />} />
        </span>
        <span className="so__more">
          {/* on a phone the list of settings lies below the window */}
          {isPhone && recurring.isListed() && !form.isRecurring() && (
            <Link onClick={() => open('recurring')}>
              <Text id="schedule.date.set_to_repeat" />
            </Link>
          )}
          <Link onClick={() => setComparing(!isComparing)}>
            <Text id={isComparing ? 'schedule.date.back_to_days' : 'schedule.date.compare_timezones'} />
          </Link>
        </span>
      </p>
      <InvalidStart />
    </>
  );
}

function DurationSelect() {
  const say = useMessage();
  const duration = useSchedulingForm().get('duration');
  // The list runs in steps of 15 minutes up to 240, of 30 up to 360 and of 60 up to 720. A
  // duration of 50 isn't in it and gets an option of its own, without which the select would have
  // no option for its value.
  const isUsual = DURATION_OPTIONS.includes(duration);
  return (
    <span className="duration">
      <span aria-hidden className="duration__chosen">
        {durationText(say, duration)}
      </span>
      <select
        id="duration"
        aria-label={say('schedule.date.duration')}
        value={duration}
        onChange={({ target }) => SchedulingDetailsActions.setDuration(Number(target.value))}
      >
        {!isUsual && <option value={duration}>{durationText(say, duration)}</option>}
        {DURATION_OPTIONS.map((minutes) => (
          <option key={minutes} value={minutes}>
            {durationText(say, minutes)}
          </option>
        ))}
      </select>
      <Icon name="chevron-down" size="small" />
    </span>
  );
}

function InvalidStart() {
  const form = useSchedulingForm();
  const { time_format_settings: settings } = useAccount();
  // The hooks stand above this return, so their order is the same whether the start is valid or
  // not.
  if (form.isStartDateTimeValid()) return null;
  const start = form.get('startDateTime');
  // Written in the form's time zone, which may differ from that of the device, to match the day
  // and time chosen above.
  const time = getTime(start, { year: false }, form.get('timeZone'), settings);
  return (
    <p className="wrong" role="alert">
      <Text
        id={start < Date.now() ? 'schedule.date.has_passed' : 'schedule.date.out_of_series'}
        values={{ time }}
      />
    </p>
  );
}
