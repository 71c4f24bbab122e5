/*
 * Renders one card of form controls, with the value of each editable field held in React state in
 * a single component. Field calls its child as a function and hands it control props, which are
 * spread first so that the props written after them win. A change travels from the control through
 * onChange into state, and the re-render passes it back down as `value`. The option lists are
 * built once when the module loads, so they stay the same arrays from render to render.
 */
import { useState } from 'react';
import { LoadingButton } from '../button/LoadingButton';
import { Card } from '../card/Card';
import { DateField, TimeField } from '../dates';
import { Field } from '../form/Field';
import { CreatableSelect } from '../select/CreatableSelect';
import { getCountries } from '../select/getCountries';
import { LanguageSelection } from '../select/LanguageSelection';
import { Select } from '../select/Select';

/**
 * The value is the position in this list, so the first name has 0 and the fourth has 3. Reordering
 * the names therefore changes whom the starting values below select. As 0 is a real choice, test
 * for "nothing chosen" with null or undefined, not with truthiness.
 */
const PEOPLE = [
  'Amara Okafor',
  'Hanna Berg',
  'Ines Duarte',
  'Jonas Weber',
  'Kwame Boateng',
  'Leila Haddad',
].map((label, value) => ({ value, label }));
const COUNTRIES = getCountries();
/**
 * The name serves as both value and label, so a team can be set by its plain name, as `team` is.
 */
const TEAMS = ['Design', 'Engineering', 'Product', 'Sales'].map((label) => ({ value: label, label }));
const nothing = () => {};

/** Choices from lists, days and times. */
export function Fields() {
  const [person, setPerson] = useState<unknown>(1);
  // Undefined means no country yet; unlike the host, this select is not clearable, so its handler
  // has no fallback to null.
  const [country, setCountry] = useState<unknown>();
  // Starts with the second and fourth of PEOPLE. setPeople is passed as the handler itself, so the
  // state holds whatever shape the select reports, hence `unknown`.
  const [people, setPeople] = useState<unknown>([1, 3]);
  const [team, setTeam] = useState<unknown>('Sales');
  // Starts with a whole option object, where `team` starts with a bare value.
  const [tags, setTags] = useState<unknown>([TEAMS[0]]);
  const [day, setDay] = useState<string | null>('2027-01-14');
  // Null or an empty string is falsy, and either one brings up the error text on the time field.
  const [time, setTime] = useState<string | null>('09:30');
  return (
    <Card title="Select, date and time">
      <div className="stack">
        <Field label="Host">
          {(control) => (
            <Select
              {...control}
              isClearable
              options={PEOPLE}
              value={person}
              onChange={(option) => setPerson(option?.value ?? null)}
            />
          )}
        </Field>
        <Field label="Country">
          {(control) => (
            <Select
              {...control}
              options={COUNTRIES}
              value={country}
              onChange={(option) => setCountry(option?.value)}
            />
          )}
        </Field>
        <Field label="Members">
          {(control) => <Select {...control} isMulti options={PEOPLE} value={people} onChange={setPeople} />}
        </Field>
        <Field label="Department" note="A new name adds a department.">
          {(control) => <CreatableSelect {...control} options={TEAMS} value={team} onChange={setTeam} />}
        </Field>
        <Field label="Tags">
          {(control) => (
            <CreatableSelect {...control} isMulti options={TEAMS} value={tags} onChange={setTags} />
          )}
        </Field>
        <Field label="Date">
          {(control) => <DateField {...control} value={day} onChange={setDay} minDate="2027-01-05" />}
        </Field>
        <Field label="Time" error={time ? undefined : 'A meeting needs a time.'}>
          {(control) => <TimeField {...control} value={time} onChange={setTime} />}
        </Field>
        <Field label="Owner">
          {(control) => <Select {...control} isDisabled options={PEOPLE} value={2} />}
        </Field>
        <LanguageSelection onChange={nothing} />
        <LoadingButton text="Save" loadingText="Saving..." loading />
      </div>
    </Card>
  );
}
