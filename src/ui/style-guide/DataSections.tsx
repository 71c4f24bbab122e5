import { useState } from 'react';
import { Field } from '../form/Field';
import { SingleSelect } from '../select/SingleSelect';

const PEOPLE = ['Amara Okafor', 'Hanna Berg', 'Ines Duarte', 'Jonas Weber', 'Kwame Boateng'].map(
  (label, value) => ({ value, label }),
);
const MANY = Array.from({ length: 5000 }, (_, value) => ({ value, label: `Company ${value + 1}` }));

export function DataSections(_: { only?: string }) {
  const [a, setA] = useState<unknown>(1);
  const [b, setB] = useState<unknown>();
  return (
    <div style={{ display: 'grid', gap: 24, maxWidth: 360 }}>
      <Field label="Host">
        {(control) => (
          <SingleSelect
            {...control}
            options={PEOPLE}
            value={a}
            onChange={(o) => setA(o?.value ?? null)}
            isClearable
          />
        )}
      </Field>
      <Field label="Company">
        {(control) => <SingleSelect {...control} options={MANY} value={b} onChange={(o) => setB(o?.value)} />}
      </Field>
    </div>
  );
}
