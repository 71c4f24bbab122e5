/*
 * Lays out the site's settings from siteSections and sends what was changed back through the Site
 * store's actions. Each text field keeps its own typing state, and on saving the values are read
 * from the form's FormData by input name, so an input's name has to be the info key it writes. The
 * username box is handled apart: its state lives in the form component and is added to the changes
 * by hand.
 */
import { useStore } from '@/core/dispatcher';
import { Site, SiteActions, type SiteInfo } from '@/session/site';
import { Checkbox } from '@/ui/form/Checkbox';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import { type SiteField, siteSections } from './siteFields';
import '../../frame/console-form.css';
import './site-settings.css';

const SHOW_USERNAME = 'show_username';

/**
 * The `in` test narrows the union, so each kind of key reaches the getter that knows it.
 */
const storedValue = (field: SiteField) => ('info' in field ? Site.getInfo(field.info) : Site.get(field.site));

/** One setting. Only a new stored value takes the place of what is being typed. */
function SettingField({ field }: { field: SiteField }) {
  const stored = useStore(Site, () => storedValue(field));
  // A missing value becomes an empty string, which keeps the input controlled.
  const [value, setValue] = useEdited(String(stored ?? ''));
  const label = <Text id={field.label} />;
  // The type of the stored value decides this, not the field's declaration. The box is for reading
  // only and gets no name or handler.
  if (typeof stored === 'boolean')
    return (
      <Checkbox checked={stored} disabled>
        {label}
      </Checkbox>
    );
  // Missing and empty values both show as a dash. Past this branch the field can only be an
  // editable info key.
  if ('site' in field || field.isFixed)
    return (
      <div className="field">
        <span className="field__label">{label}</span>
        <span className="site-settings__fixed">{String(stored ?? '') || '–'}</span>
      </div>
    );
  return (
    <TextField
      id={field.info}
      name={field.info}
      label={label}
      value={value}
      onChange={({ target }) => setValue(target.value)}
      autoComplete="off"
      spellCheck={false}
    />
  );
}

/** Where the site's legal pages, its help, its prices and its apps are, for every screen that leads there. */
export function SiteSettingsForm() {
  const saving = useSaving('reseller.general.update_success');
  // Any other stored value, or none, counts as unticked.
  const isShown = useStore(Site, () => Site.getInfo('contact_display') === SHOW_USERNAME);
  const [showsUsername, setShowsUsername] = useEdited(isShown);
  // Values are trimmed before they are compared: with "abc" stored, "abc " is no change and drops
  // out, while an emptied field is sent as an empty string.
  const save = (entries: FormData) => {
    // Unchanged values aren't sent: another administrator may have changed them since.
    const typed = Object.fromEntries(
      [...entries]
        .map(([name, value]) => [name, String(value).trim()] as const)
        .filter(([name, value]) => value !== String(Site.getInfo(name as keyof SiteInfo) ?? '')),
    ) as Partial<SiteInfo>;
    // Spreading false adds nothing, so contact_display is among the changes only when the box
    // differs from the store.
    return SiteActions.setInfo(Site.get('id') ?? '', {
      ...typed,
      ...(showsUsername !== isShown && { contact_display: showsUsername ? SHOW_USERNAME : '' }),
    });
  };
  return (
    <div className="console-form">
      <PageHead title={<Text id="reseller.general.title" />} />
      <SavingForm saving={saving} onSave={save} isLong>
        {siteSections.map(({ title, fields }, index) => (
          <section key={title ?? 'first'} className="site-settings__part stack">
            {title && (
              <h2 className="title">
                <Text id={title} />
              </h2>
            )}
            {fields.map((field) => (
              <SettingField key={field.label} field={field} />
            ))}
            {index === siteSections.length - 1 && (
              <Checkbox checked={showsUsername} onChange={() => setShowsUsername(!showsUsername)}>
                <Text id="reseller.general.show_username" />
              </Checkbox>
            )}
          </section>
        ))}
      </SavingForm>
    </div>
  );
}
