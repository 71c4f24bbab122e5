/*
 * Draws a sample page of form fields, switches and tabs in three cards. The search text and the
 * two toggles are controlled: their state lives in this component and comes back to them as props
 * with each change. The checkboxes, the radios and the text inputs with a default value get no
 * state from here, and each group of tabs is just told where to start. Nothing typed or chosen
 * leaves the page.
 */
import { useState } from 'react';
import { Card } from '../card/Card';
import { Checkbox } from '../form/Checkbox';
import { Field } from '../form/Field';
import { FloatingLabel } from '../form/FloatingLabel';
import { InputGroup } from '../form/InputGroup';
import { NativeSelect } from '../form/NativeSelect';
import { Radio } from '../form/Radio';
import { SearchInput } from '../form/SearchInput';
import { TextField } from '../form/TextField';
import { Toggle } from '../form/Toggle';
import { Tab, Tabs } from '../tabs';

/**
 * Field takes a function as its child and hands it the props for the control; they must be spread
 * onto the select, or what Field passes never reaches it. The two radios share the name
 * "guide-mode", which is what makes the browser allow one of them at a time, so no other radio
 * group on the same page should use that name.
 */
export function Choosing() {
  const [search, setSearch] = useState('');
  // One toggle starts on and the other off, so both looks can be seen at once. A change flips the
  // value of the last render: true becomes false, and the next change makes it true again.
  const [myself, setMyself] = useState(true);
  const [stage, setStage] = useState(false);
  return (
    <>
      <Card title="Field">
        <div className="stack">
          <FloatingLabel placeholder="Name" value="Hanna Berg" note="Everyone you meet sees this." />
          <TextField
            label="Access code"
            defaultValue="482 119"
            error="The access code entered is not valid."
          />
          <Field label="Camera">
            {(control) => (
              <NativeSelect {...control}>
                <option>Desk camera</option>
                <option>Built-in camera</option>
              </NativeSelect>
            )}
          </Field>
          <InputGroup>
            <span className="input-group__addon">https://</span>
            <input className="field__input" aria-label="Website" defaultValue="northwind.example" />
          </InputGroup>
          <SearchInput value={search} onChange={setSearch} placeholder="Search by participant name..." />
        </div>
      </Card>
      <Card title="Switch and tick">
        <div className="stack stack--tight">
          <Toggle checked={myself} onChange={() => setMyself(!myself)}>
            Show myself
          </Toggle>
          <Toggle checked={stage} onChange={() => setStage(!stage)}>
            Stage view
          </Toggle>
          <Checkbox defaultChecked>Stay signed in</Checkbox>
          <Checkbox indeterminate>Some of the files</Checkbox>
          <fieldset className="stack stack--tight">
            <legend className="field__label">Who may speak</legend>
            <Radio name="guide-mode" defaultChecked>
              Everyone
            </Radio>
            <Radio name="guide-mode">Moderators</Radio>
          </fieldset>
        </div>
      </Card>
      <Card title="Tabs" id="tabs">
        <div className="stack">
          <Tabs className="tabs--bordered tabs--fill" initialTab="tab1" aria-label="Tabs">
            <Tab name="tab1">Tab 1</Tab>
            <Tab name="tab2">Tab 2</Tab>
          </Tabs>
          <Tabs className="tabs--pills tabs--fill" initialTab="pill1" aria-label="Pills">
            <Tab name="pill1">Tab 1 Pill 1</Tab>
            <Tab name="pill2">Tab 1 Pill 2</Tab>
            <Tab name="pill3">Tab 1 Pill 3</Tab>
          </Tabs>
          <Tabs scroll initialTab="Monday" aria-label="Days">
            {['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'].map((day) => (
              <Tab key={day} name={day}>
                {day}
              </Tab>
            ))}
          </Tabs>
        </div>
      </Card>
    </>
  );
}
