/*
 * Edits the general settings of the company in view. The record is reduced to its editable fields,
 * what is typed is laid over them, and saving sends the difference between the two through
 * changeCompany. The account's role, the site's settings and a feature flag decide which fields
 * appear and which are disabled. A changed subdomain has to be confirmed in a dialog before
 * anything is sent.
 */
import { OtpSetting } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { changesIn } from '@/core/records';
import type { MessageId } from '@/locales';
import { Account } from '@/session/account';
import type { OrganizationRecord } from '@/session/organization';
import { Site } from '@/session/site';
import { askFirst } from '@/ui/form/askFirst';
import { Checkbox } from '@/ui/form/Checkbox';
import { Field } from '@/ui/form/Field';
import { InputGroup } from '@/ui/form/InputGroup';
import { Radio } from '@/ui/form/Radio';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useEditedRecord } from '@/ui/form/useEditedRecord';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import { useCompanyInView } from '../company/companyInView';
import { ChoiceGroup } from '../frame/ChoiceGroup';
import { changeCompany } from './changeCompany';
import '../frame/console-form.css';
import './company-general.css';

/**
 * The radio buttons appear in this order.
 */
const OTP_CHOICES: readonly (readonly [OtpSetting, MessageId])[] = [
  [OtpSetting.DISABLED, 'general.two_factor_authentication.disabled'],
  [OtpSetting.OPTIONAL, 'general.two_factor_authentication.optional'],
  [OtpSetting.ENABLED, 'general.two_factor_authentication.enabled'],
];

/**
 * Every field gets a definite value, so the inputs stay controlled and a missing value equals its
 * default when changes are looked for. A company without an otp_setting shows as OPTIONAL, and
 * that default isn't sent as a change.
 */
const editable = (company: OrganizationRecord) => ({
  name: company.name ?? '',
  subdomain: company.subdomain ?? '',
  customer_id: company.customer_id ?? '',
  package_code: company.package_code ?? '',
  exempt_from_per_organizer_minimum_fees: Boolean(company.exempt_from_per_organizer_minimum_fees),
  organizer_limit_locked: Boolean(company.organizer_limit_locked),
  cc_company_admins_on_summaries: Boolean(company.cc_company_admins_on_summaries),
  otp_setting: company.otp_setting ?? OtpSetting.OPTIONAL,
});
type Edited = ReturnType<typeof editable>;
/**
 * The keys of the fields whose type fits Value. It lets text() accept only string fields and
 * tick() only boolean ones; otp_setting fits neither.
 */
type Keys<Value> = { [K in keyof Edited]: Edited[K] extends Value ? K : never }[keyof Edited];

/**
 * The answer decides whether the save goes on: after Cancel nothing is sent.
 */
const confirmAddress = () =>
  askFirst({
    title: <Text id="general.change_subdomain_modal.title" />,
    children: <Text id="general.change_subdomain_modal.description" />,
    confirm: <Text id="buttons.confirm" />,
    cancel: <Text id="buttons.cancel" />,
  });

/** What a company is called, where it is found, and which rules hold for its people. */
export function CompanyGeneralPage() {
  const company = useCompanyInView();
  // The key gives each company a form of its own. Without it, text typed for one company would
  // still be there when another comes into view, and could be saved to it.
  return company ? <GeneralForm key={company.id} company={company} /> : null;
}

/**
 * The stored values are worked out again from the record at each render, with the edits kept
 * beside them. News of the company therefore shows in fields nobody has touched and leaves typed
 * ones alone.
 */
function GeneralForm({ company }: { company: OrganizationRecord }) {
  const saving = useSaving('general.success');
  // Others still see the customer ID, the package code and the fee exemption, but disabled; the
  // host limit lock is left out for them altogether.
  const isReseller = useStore(Account, Account.isResellerAdmin);
  const [billsCustomers, siteRule, domain] = useStore(Site, () => [
    Site.isCustomerBillingEnabled(),
    Site.get('otp_setting'),
    Site.getDomain(),
  ]);
  const hasMinimumFees = useStore(Features, () =>
    Features.enabled('FEATURE_FLAG_EXEMPT_FROM_PER_ORGANIZER_MINIMUM_FEES'),
  );
  const stored = editable(company);
  const [edited, change] = useEditedRecord(stored);
  // A company has a choice only while the site's own rule is OPTIONAL. Under another rule the
  // radio buttons are left out, and the company's setting stays as it is stored.
  const isChoiceOpen = siteRule === OtpSetting.OPTIONAL;
  // The input keeps the text as typed, while comparing and saving use this form: " Clinic" becomes
  // "clinic".
  const subdomain = edited.subdomain.trim().toLowerCase();
  // Because the cleaned-up address is compared, typing "Harbour" over "harbour" brings neither the
  // warning nor the question.
  const isMoving = subdomain !== company.subdomain;

  const save = () => {
    const [name, customer_id, package_code] = [edited.name, edited.customer_id, edited.package_code].map(
      (text) => text.trim(),
    );
    // The trimmed texts come after the spread so that they replace the raw ones.
    const next = { ...edited, name, customer_id, package_code, subdomain };
    // Only differences go out: if just the name was changed, the request holds just the name, and
    // another administrator's change to a different field survives.
    return changeCompany(company.id!, changesIn(stored, next) as Partial<Edited>);
  };

  // The key serves as the input's id and as the field to change, so one argument ties the input to
  // its place in the record.
  const text = (key: Keys<string>, label: MessageId, disabled = false) => (
    <TextField
      id={key}
      label={<Text id={label} />}
      value={edited[key]}
      onChange={({ target }) => change({ [key]: target.value })}
      disabled={disabled}
      autoComplete="off"
    />
  );
  const tick = (key: Keys<boolean>, label: MessageId, disabled = false) => (
    <Checkbox checked={edited[key]} onChange={() => change({ [key]: !edited[key] })} disabled={disabled}>
      <Text id={label} />
    </Checkbox>
  );

  // SavingForm runs confirm before onSave. With the address unchanged, the check gives true at
  // once and no dialog opens.
  return (
    <div className="console-form">
      <PageHead title={<Text id="general.title" />} note={<Text id="general.description" />} />
      <SavingForm
        saving={saving}
        onSave={save}
        confirm={async () => !isMoving || (await confirmAddress())}
        isLong
      >
        {text('name', 'general.company_name')}
        <Field
          id="subdomain"
          label={<Text id="general.subdomain" />}
          note={
            isMoving && (
              <span className="company-general__warning">
                <Text id="general.warning.changed_subdomain" />
              </span>
            )
          }
        >
          {(control) => (
            <InputGroup>
              <input
                {...control}
                className="field__input"
                value={edited.subdomain}
                onChange={({ target }) => change({ subdomain: target.value })}
                autoComplete="off"
                autoCapitalize="none"
                spellCheck={false}
              />
              <span className="input-group__addon">.{domain}</span>
            </InputGroup>
          )}
        </Field>
        {!billsCustomers && (
          <>
            {text('customer_id', 'general.customer_id', !isReseller)}
            {text('package_code', 'general.package_code', !isReseller)}
          </>
        )}
        {hasMinimumFees && (
          <div className="field">
            <div className="console-form__indent">
              {tick(
                'exempt_from_per_organizer_minimum_fees',
                'general.exempt_from_per_organizer_minimum_fees',
                !isReseller,
              )}
            </div>
          </div>
        )}
        <hr />
        {isChoiceOpen && (
          <ChoiceGroup title="general.two_factor_authentication">
            {OTP_CHOICES.map(([value, label]) => (
              <Radio
                key={value}
                name="otp_setting"
                checked={edited.otp_setting === value}
                onChange={() => change({ otp_setting: value })}
              >
                <Text id={label} />
              </Radio>
            ))}
          </ChoiceGroup>
        )}
        {isReseller && (
          <ChoiceGroup title="general.host_limits">
            {tick('organizer_limit_locked', 'general.prevent_host_limit_changes')}
          </ChoiceGroup>
        )}
        <ChoiceGroup title="general.host_meeting_summaries.title">
          {tick('cc_company_admins_on_summaries', 'general.host_meeting_summaries.description')}
        </ChoiceGroup>
      </SavingForm>
    </div>
  );
}
