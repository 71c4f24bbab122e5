import { useState } from 'react';
import { DateField, TimeField } from '../dates';
import { Field } from '../form/Field';
import { getCountries } from '../select/Countries';
import { CreatableSelect } from '../select/CreatableSelect';
import { LanguageSelection } from '../select/LanguageSelection';
import { Select } from '../select/Select';

const PEOPLE = [
  'Amara Okafor',
  'Hanna Berg',
  'Ines Duarte',
  'Jonas Weber',
  'Kwame Boateng',
  'Leila Haddad',
].map((label, value) => ({ value, label }));
const COUNTRIES = getCountries();
const TEAMS = ['Design', 'Engineering', 'Product', 'Sales'].map((label) => ({ value: label, label }));

export function DataSections(_: { only?: string }) {
  const [person, setPerson] = useState<unknown>(1);
  const [country, setCountry] = useState<unknown>();
  const [people, setPeople] = useState<unknown>([1, 3]);
  const [team, setTeam] = useState<unknown>('Sales');
  const [day, setDay] = useState<string | null>('2027-01-14');
  const [time, setTime] = useState<string | null>('09:30');
  const [tags, setTags] = useState<unknown>([TEAMS[0]]);
  return (
    <div style={{ display: 'grid', gap: 24, maxWidth: 360 }}>
      <Field label="Host">
        {(control) => (
          <Select
            {...control}
            options={PEOPLE}
            value={person}
            onChange={(o) => setPerson(o?.value ?? null)}
            isClearable
          />
        )}
      </Field>
      <Field label="Country">
        {(control) => (
          <Select {...control} options={COUNTRIES} value={country} onChange={(o) => setCountry(o?.value)} />
        )}
      </Field>
      <Field label="Members">
        {(control) => (
          <Select
            {...control}
            isMulti
            options={PEOPLE}
            value={people}
            onChange={(o) => setPeople(o.map((x) => x.value))}
          />
        )}
      </Field>
      <Field label="Department">
        {(control) => (
          <CreatableSelect {...control} options={TEAMS} value={team} onChange={(o) => setTeam(o)} />
        )}
      </Field>
      <Field label="Tags">
        {(control) => (
          <CreatableSelect {...control} isMulti options={TEAMS} value={tags} onChange={(o) => setTags(o)} />
        )}
      </Field>
      <Field label="Date">
        {(control) => <DateField {...control} value={day} onChange={setDay} minDate="2027-01-05" />}
      </Field>
      <Field label="Time">{(control) => <TimeField {...control} value={time} onChange={setTime} />}</Field>
      <LanguageSelection onChange={(l) => console.log('lang', l)} />
    </div>
  );
}
