/*
 * Draws the controls for how long one kind of file is kept, and holds none of the rule itself. The
 * parent passes the current values in and gets each edit back, either as the switch between the
 * two policies or as a change keyed by the record's field name. That naming lets the same
 * component serve both kinds.
 */
import { Field } from '@/ui/form/Field';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { useTypingOver } from '@/ui/form/useTypingOver';
import { Text, useMessage } from '@/ui/text';
import './storage.css';

/**
 * Each name is also the start of the record's keys and the end of message ids, so they have to
 * change together.
 */
export type KeptKind = 'recordings' | 'shared_during_meetings';

/**
 * A select hands its value back as text, which is why the chosen option goes through Number before
 * it is compared.
 */
const RetentionPolicy = { FOREVER: 0, DELETE_AFTER: 1 } as const;
const INTERVALS = ['day', 'month', 'year'] as const;
/** Whole numbers from 1 on, or nothing yet. */
const RETENTION_VALUE_PATTERN = /^([1-9]\d*)?$/;

type Props = {
  kind: KeptKind;
  /**
   * Kept apart from value, so that a limit can be chosen before a number is there.
   */
  isLimited: boolean;
  onLimit: (isLimited: boolean) => void;
  /**
   * A number as it was stored, a string once it has been typed, null when there is none.
   */
  value: number | string | null;
  /**
   * Null shows as 'day'. The parent has to save the same default, because showing it triggers no
   * onChange.
   */
  interval: string | null;
  /**
   * Gets only the field that changed, for example { recordings_value: '30' }.
   */
  onChange: (changes: Record<string, string>) => void;
};

/** Whether files of one kind are kept for good, or for a number of days, months or years. */
export function RetentionPolicyFields({ kind, isLimited, onLimit, value, interval, onChange }: Props) {
  const say = useMessage();
  const typingOver = useTypingOver();
  // The input for the number is controlled, so text that fails the pattern, such as "0" or "1a",
  // is never reported and doesn't stay. Emptying it passes, which makes room for a new number;
  // with four characters at most, 9999 is the highest.
  return (
    <div className="stack stack--tight retention">
      <Field
        id={kind}
        label={<Text id={`storage.admin.${kind}`} />}
        note={<Text id={`storage.admin.unlimited_policy.${kind}`} />}
      >
        {(control) => (
          <NativeSelect
            {...control}
            name={kind}
            value={isLimited ? RetentionPolicy.DELETE_AFTER : RetentionPolicy.FOREVER}
            onChange={({ target }) => onLimit(Number(target.value) === RetentionPolicy.DELETE_AFTER)}
          >
            <option value={RetentionPolicy.FOREVER}>{say(`storage.admin.keep_files_forever.${kind}`)}</option>
            <option value={RetentionPolicy.DELETE_AFTER}>
              {say(`storage.admin.delete_files_after.${kind}`)}
            </option>
          </NativeSelect>
        )}
      </Field>
      {isLimited && (
        <div className="retention__time">
          <input
            id={`${kind}-retention-value`}
            name={`${kind}_value`}
            className="field__input"
            inputMode="numeric"
            {...typingOver}
            maxLength={4}
            placeholder={say('storage.admin.input.delete_after')}
            aria-label={`${say(`storage.admin.${kind}`)}: ${say('storage.admin.input.delete_after')}`}
            value={value ?? ''}
            onChange={({ target }) =>
              RETENTION_VALUE_PATTERN.test(target.value) && onChange({ [`${kind}_value`]: target.value })
            }
          />
          <NativeSelect
            id={`${kind}-retention-factor`}
            name={`${kind}_interval`}
            aria-label={`${say(`storage.admin.${kind}`)}: ${say('storage.admin.day')}`}
            value={interval ?? 'day'}
            onChange={({ target }) => onChange({ [`${kind}_interval`]: target.value })}
          >
            {INTERVALS.map((each) => (
              <option key={each} value={each}>
                {say(`storage.admin.${each}`)}
              </option>
            ))}
          </NativeSelect>
        </div>
      )}
    </div>
  );
}
