/*
 * Lets someone pick dial-in numbers for a host and lists the chosen ones with a button to remove
 * each. It holds no state: additions and removals go out through `onChange` as a new array, and
 * the parent passes it back as `value`. The select itself stays empty, because it serves only to
 * add.
 */
import { useMemo } from 'react';
import { DialInNumberType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { CompanyNumbersStore } from '@/dial-in-numbers';
import { IconButton } from '@/ui/button/IconButton';
import { Field } from '@/ui/form/Field';
import { Select } from '@/ui/select/Select';
import { useMessage } from '@/ui/text';
import type { HostDialIn } from '../data';
import { FieldLabel } from './FieldLabel';
import { dialInId } from './HostDraft';

/**
 * The order of `value` counts, so additions go to the end.
 */
type Props = { value: readonly HostDialIn[]; onChange: (value: readonly HostDialIn[]) => void };

/** The numbers that a host's invitations name, the first one first. */
export function DialInsField({ value, onChange }: Props) {
  const say = useMessage();
  const numbers = useStore(CompanyNumbersStore, () => CompanyNumbersStore.all());
  // Numbers that aren't marked for display or aren't meeting numbers can't be picked, though a
  // host who already has one still sees it below.
  const options = useMemo(
    () =>
      CompanyNumbersStore._convertToSelectFormat(
        numbers.filter(({ display, number_type }) => display && number_type === DialInNumberType.MEETING),
      ),
    [numbers],
  );
  const add = (id: unknown) => {
    const number = CompanyNumbersStore.find(id as number);
    // Compared by `dialInId`, not by object: a held number with `feature_id` 5 and `id` 90 is the
    // same as a listed one that has just `id` 5, so it isn't added twice.
    if (number && !value.some((held) => dialInId(held) === dialInId(number))) onChange([...value, number]);
  };
  return (
    <Field label={<FieldLabel id="add_user.dialin_select" />}>
      {(control) => (
        <div>
          <Select
            {...control}
            options={options}
            value={null}
            placeholder={say('field.select.placeholder')}
            onChange={(option) => option && add(option.value)}
          />
          {value.map((number) => (
            <p key={dialInId(number)} className="console-form__given">
              <b>
                {number.location} - {number.country_code}
              </b>
              {number.international_format ?? number.phone_number}
              <IconButton
                size="small"
                icon="remove"
                label={`${say('buttons.remove')} ${number.international_format ?? ''}`}
                onClick={() => onChange(value.filter((held) => held !== number))}
              />
            </p>
          ))}
        </div>
      )}
    </Field>
  );
}
