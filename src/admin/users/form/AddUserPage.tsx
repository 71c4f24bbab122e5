/*
 * Shows the form for a new host and keeps what is typed in one draft. `HostFields` and the selects
 * report partial changes, which are merged into that draft and flow back down as props. On saving,
 * `newHostAttributes` turns the draft into what is sent, `raise` from `HostForm` is laid over it,
 * and `UserActions.create` checks it before any request is made.
 */
import { useMemo, useState } from 'react';
import { UserRole } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { Checkbox } from '@/ui/form/Checkbox';
import { Field } from '@/ui/form/Field';
import { PageHead } from '@/ui/frames/Page';
import { Select } from '@/ui/select/Select';
import { Text, useMessage } from '@/ui/text';
import { useCompanyInView } from '../../company/companyInView';
import { useDepartments } from '../../departments/useDepartments';
import { useCodedCountries } from '../../frame/useCodedCountries';
import { useCompanySubscriptions } from '../companySubscriptions';
import { OrganizationUsersStore, UserActions } from '../data';
import { FieldLabel } from './FieldLabel';
import { useGreetingLocales, usualLocale } from './greetingLocales';
import { fullSubscriptions, type HostDraft, newDraft, newHostAttributes } from './HostDraft';
import { HostFields } from './HostFields';
import { HostForm } from './HostForm';

/** The browser knows the world's time zones. */
const timeZones = () =>
  ['UTC', ...Intl.supportedValuesOf('timeZone').filter((zone) => zone !== 'UTC')].map((zone) => ({
    value: zone,
    label: zone.replaceAll('_', ' '),
  }));

/** A new host of the company, whom a mail asks to choose a password. */
export function AddUserPage() {
  const say = useMessage();
  // Hooks have to run in every render, so 0 stands in while no company is in view.
  const id = useCompanyInView()?.id ?? 0;
  // Decides whether the checkbox against the welcome mail is shown; `newHostAttributes` asks the
  // same question before it sends that choice.
  const isReseller = useStore(Account, () => Account.isResellerAdmin());
  const subscriptions = useCompanySubscriptions(id);
  const locales = useGreetingLocales(id);
  // `newDraft` runs in the first render only; after that the state belongs to whoever fills in the
  // form.
  const [held, setDraft] = useState(() => newDraft(subscriptions));
  // The usual locale is worked out in each render and not stored, so it follows `locales` when
  // they change, until someone picks one and `held.locale` is no longer empty.
  const draft = { ...held, locale: held.locale || usualLocale(locales) };
  // Builds on the state before it, not on the `draft` of this render, so two changes in a row
  // don't undo each other.
  const change = (changes: Partial<HostDraft>) => setDraft((before) => ({ ...before, ...changes }));
  // Read through the store, so that it is worked out anew when the counts of hosts change.
  const full = useStore(OrganizationUsersStore, () => fullSubscriptions(id, draft, subscriptions));
  // Its result isn't used here; the call is made for what the hook itself does.
  useDepartments();
  const countries = useCodedCountries();
  // Built once, since the list is long and doesn't depend on props. 'UTC' is taken out of the
  // browser's list and put first, so it appears once. 'America/New_York' reads as 'America/New
  // York', but the value keeps its underscore.
  const zones = useMemo(() => timeZones(), []);

  // Makes one required select. `name` is at once the id of the field and the key of the draft that
  // is read and changed, so it has to be spelled as in `HostDraft`. A cleared select gives no
  // option and changes nothing.
  const choice = (
    name: 'country_code' | 'time_zone' | 'locale',
    label: Parameters<typeof FieldLabel>[0]['id'],
    options: readonly { value: string; label: string }[],
  ) => (
    <Field id={name} label={<FieldLabel id={label} isRequired />}>
      {(control) => (
        <Select
          {...control}
          options={options}
          value={draft[name]}
          placeholder={say('field.select.placeholder')}
          onChange={(option) => option && change({ [name]: option.value })}
        />
      )}
    </Field>
  );
  return (
    <div className="console-form">
      <PageHead title={<Text id="add_user.title" />} />
      <HostForm
        draft={draft}
        full={full}
        title={<Text id="users.confirm_create.title" />}
        confirm={<Text id="users.confirm_create.add_user" />}
        onSave={(raise) => UserActions.create(id, { ...newHostAttributes(draft), ...raise })}
      >
        <HostFields
          isNew
          draft={draft}
          onChange={change}
          subscriptions={subscriptions}
          rights={
            <Field label="">
              {() => (
                <div className="console-form__indent">
                  <Checkbox
                    name="admin"
                    checked={draft.role === UserRole.ORGANIZATION_ADMIN}
                    onChange={({ target }) =>
                      change({ role: target.checked ? UserRole.ORGANIZATION_ADMIN : UserRole.ORGANIZER })
                    }
                  >
                    <Text id="add_user.admin" />
                  </Checkbox>
                  {isReseller && (
                    <Checkbox
                      name="disableEmail"
                      checked={draft.disable_velmora_welcome}
                      onChange={({ target }) => change({ disable_velmora_welcome: target.checked })}
                    >
                      <Text id="add_user.disable_email" />
                    </Checkbox>
                  )}
                </div>
              )}
            </Field>
          }
          place={
            <>
              {choice('country_code', 'add_user.country_code', countries)}
              {choice('time_zone', 'add_user.time_zone', zones)}
              {choice('locale', 'add_user.locale', locales)}
            </>
          }
        />
      </HostForm>
    </div>
  );
}
