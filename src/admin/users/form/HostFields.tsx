/*
 * Draws the inputs for a host as controlled fields: each value is read from the draft, and each
 * edit goes out through onChange as a partial holding just the changed keys. Nothing typed is kept
 * here, so an edit shows only once the owner has merged that partial and passed the new draft back
 * in. HostFields lays out the main form around two slots that the caller fills, while RoleField is
 * exported on its own and not drawn by HostFields. Both ask the Account store whether the
 * signed-in person is a reseller administrator, and offer more if so.
 */
import type { ReactNode } from 'react';
import { UserRole } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { PhoneNumberUtils } from '@/core/phone';
import { useShallowEqualSelector } from '@/core/slices';
import type { MessageId } from '@/locales';
import { Account } from '@/session/account';
import { Field } from '@/ui/form/Field';
import { TextField } from '@/ui/form/TextField';
import { Select } from '@/ui/select/Select';
import { useMessage } from '@/ui/text';
import { departments } from '../../departments/departments';
import type { CompanySubscription } from '../companySubscriptions';
import { DialInsField } from './DialInsField';
import { FieldLabel } from './FieldLabel';
import type { HostDraft } from './HostDraft';
import { MeetingFeatures } from './MeetingFeatures';
import '../../frame/console-form.css';

type Props = {
  draft: HostDraft;
  /**
   * Gets the changed keys alone, such as { email: 'a' }. The receiver has to merge them into the
   * draft; replacing the draft with them would drop the other fields.
   */
  onChange: (changes: Partial<HostDraft>) => void;
  /**
   * Plans and add-ons together in one list. When it is empty, the whole subscription section is
   * left out, with its rule.
   */
  subscriptions: readonly CompanySubscription[];
  /** What stands below the address, and below what is said of the person's codes. */
  rights: ReactNode;
  place?: ReactNode;
  /**
   * Puts the focus on the name and takes the required mark off the two codes. It changes labels
   * and focus only; no value is checked here.
   */
  isNew?: boolean;
};

/** What administrators set of a host, new or not. */
export function HostFields({ draft, onChange, subscriptions, rights, place, isNew = false }: Props) {
  const say = useMessage();
  const isReseller = useStore(Account, () => Account.isResellerAdmin());
  const labels = useShallowEqualSelector(departments.getAll());
  // Splits the one list by its plan flag. With A as a plan and B and C not, optionsOf(true) gives
  // A and optionsOf(false) gives B and C, both in the order of the list.
  const optionsOf = (isPlan: boolean) =>
    subscriptions
      .filter(({ plan }) => plan === isPlan)
      .map(({ id, product_name }) => ({ value: id, label: product_name }));
  const [plans, addOns] = [optionsOf(true), optionsOf(false)];
  // The name serves as id, input name and draft key at once, so it must stay a key of HostDraft.
  // Everything but digits is dropped on each change: "12-3a4" becomes "1234". The code stays a
  // string, so "0042" keeps its zeros.
  const code = (name: 'access_code' | 'moderator_pin', label: MessageId) => (
    <TextField
      id={name}
      name={name}
      label={<FieldLabel id={label} isRequired={!isNew} />}
      inputMode="numeric"
      autoComplete="off"
      maxLength={19}
      value={draft[name]}
      onChange={({ target }) => onChange({ [name]: target.value.replace(/\D/g, '') })}
    />
  );
  // A cleared select hands over no option, which department and plan store as null. The telephone
  // field keeps digits, spaces and ( ) + . / -, so "+1 555x12" becomes "+1 55512"; whether that is
  // a real number isn't decided here. Add-ons can be chosen only while the draft has a plan.
  return (
    <>
      <TextField
        id="name"
        name="name"
        className="fs-exclude"
        label={<FieldLabel id="add_user.name" isRequired />}
        autoComplete="off"
        autoFocus={isNew}
        value={draft.name}
        onChange={({ target }) => onChange({ name: target.value })}
      />
      <TextField
        id="email"
        name="email"
        type="email"
        className="fs-exclude"
        label={<FieldLabel id="add_user.email" isRequired />}
        autoComplete="off"
        value={draft.email}
        onChange={({ target }) => onChange({ email: target.value })}
      />
      <Field id="department" label={<FieldLabel id="add_user.department" />}>
        {(control) => (
          <Select
            {...control}
            options={labels.map(({ id, label }) => ({ value: id, label }))}
            value={draft.department}
            isClearable
            placeholder={say('add_user.department_placeholder')}
            onChange={(option) => onChange({ department: option?.value ?? null })}
          />
        )}
      </Field>
      {rights}
      {isReseller && (
        <>
          {code('access_code', 'add_user.access_code')}
          {code('moderator_pin', 'add_user.moderator_pin')}
        </>
      )}
      <hr />
      {place}
      <TextField
        id="phone_number"
        name="phone_number"
        type="tel"
        className="fs-exclude"
        label={<FieldLabel id="add_user.phone_number" />}
        autoComplete="off"
        placeholder={`+${PhoneNumberUtils.getCountryCallingCode(draft.country_code)}`}
        value={draft.phone}
        onChange={({ target }) => onChange({ phone: target.value.replace(/[^\d\s()+./-]/g, '') })}
      />
      <DialInsField value={draft.dialIns} onChange={(dialIns) => onChange({ dialIns })} />
      {subscriptions.length > 0 && (
        <>
          <hr />
          <Field id="subscription_ids" label={<FieldLabel id="add_user.plan" />}>
            {(control) => (
              <Select
                {...control}
                options={plans}
                value={draft.plan}
                isClearable
                placeholder={say('field.select.placeholder')}
                onChange={(option) => onChange({ plan: option?.value ?? null })}
              />
            )}
          </Field>
          {addOns.length > 0 && (
            <Field id="add_ons" label={<FieldLabel id="add_user.add_ons" />}>
              {(control) => (
                <Select
                  {...control}
                  isMulti
                  options={addOns}
                  value={draft.addOns}
                  isClearable={false}
                  isDisabled={draft.plan === null}
                  placeholder={say('field.select.placeholder')}
                  onChange={(chosen) => onChange({ addOns: chosen.map(({ value }) => value) })}
                />
              )}
            </Field>
          )}
        </>
      )}
      <hr />
      <MeetingFeatures draft={draft} onChange={onChange} />
    </>
  );
}

/** Who can be made what: nobody makes others more than they are themselves. */
export function RoleField({ draft, onChange }: Pick<Props, 'draft' | 'onChange'>) {
  const say = useMessage();
  const isReseller = useStore(Account, () => Account.isResellerAdmin());
  // The third role is added for reseller administrators alone; this limits what is offered, and
  // any refusal of a role has to come from elsewhere.
  const roles = [
    UserRole.ORGANIZER,
    UserRole.ORGANIZATION_ADMIN,
    ...(isReseller ? [UserRole.RESELLER_ADMIN] : []),
  ];
  // An empty choice is ignored, so the draft never loses its role through this field.
  return (
    <Field id="role" label={<FieldLabel id="users.edit.role" />}>
      {(control) => (
        <Select
          {...control}
          options={roles.map((role) => ({ value: role, label: say(`users.roles.${role}`) }))}
          value={draft.role}
          onChange={(option) => option && onChange({ role: option.value })}
        />
      )}
    </Field>
  );
}
