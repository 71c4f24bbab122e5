/*
 * Draws the on/off settings of a host's meetings from a table of draft keys and message ids. All
 * toggles, with the reference number's in a field of its own, go through one function that works
 * out the new value from the draft and reports it through onChange. The draft belongs to the
 * caller, so a toggle moves only when a changed draft comes back.
 */
import type { MessageId } from '@/locales';
import { Field } from '@/ui/form/Field';
import { Toggle } from '@/ui/form/Toggle';
import { Text } from '@/ui/text';
import { FieldLabel } from './FieldLabel';
import type { HostDraft } from './HostDraft';

/**
 * Picks the keys of HostDraft whose type is boolean: the others map to never and fall out. A new
 * boolean key joins this type by itself, but gets a toggle only with an entry in FEATURES.
 */
type Feature = keyof {
  [K in keyof HostDraft as HostDraft[K] extends boolean ? K : never]: true;
};
/** The last entry tells that it means nothing unless names are announced at all. */
const FEATURES: readonly [Feature, MessageId, needsNames?: true][] = [
  ['entry_chime', 'add_user.meeting_features.entry_exit_chimes'],
  ['name_announce', 'add_user.meeting_features.name_announce'],
  ['name_announce_on_exit', 'add_user.meeting_features.name_announce_on_exit', true],
  ['name_announce_to_mods_only', 'add_user.meeting_features.name_announce_to_mods_only', true],
  ['waiting_room_allowed', 'add_user.meeting_features.waiting_room'],
  ['summaries', 'add_user.meeting_features.email_summaries'],
];

type Props = { draft: HostDraft; onChange: (changes: Partial<HostDraft>) => void };

/** How the host's meetings are from the beginning. */
export function MeetingFeatures({ draft, onChange }: Props) {
  const flip = (feature: Feature) => {
    // With names announced on entry and exit, switching name_announce off sends both as false.
    // Switching it on again sends that key alone, so the exit announcement stays off until chosen
    // anew.
    const isOn = !draft[feature];
    // Names are only said on leaving where they are said on coming.
    onChange({
      [feature]: isOn,
      ...(feature === 'name_announce' && !isOn && { name_announce_on_exit: false }),
    });
  };
  return (
    <>
      <Field label={<FieldLabel id="add_user.meeting_features" />}>
        {({ 'aria-labelledby': labelledBy }) => (
          // biome-ignore lint/a11y/useSemanticElements: the grid of the form needs the label outside
          <div role="group" aria-labelledby={labelledBy} className="console-form__indent">
            {FEATURES.map(([feature, text, needsNames]) => (
              <Toggle
                key={feature}
                name={feature}
                checked={draft[feature]}
                disabled={Boolean(needsNames) && !draft.name_announce}
                onChange={() => flip(feature)}
              >
                <Text id={text} />
              </Toggle>
            ))}
          </div>
        )}
      </Field>
      <Field label={<FieldLabel id="add_user.reference_number" />}>
        {() => (
          <Toggle
            name="reference_number"
            checked={draft.request_reference_number}
            onChange={() => flip('request_reference_number')}
          >
            <Text id="add_user.reference_number.toggle" />
          </Toggle>
        )}
      </Field>
    </>
  );
}
