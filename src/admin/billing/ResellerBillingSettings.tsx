/*
 * Shows a site's billing settings, and below them a form for payments that belong to no company
 * yet. Both wait until the site is loaded. `Switches` compares its edited values with those in the
 * store and sends only the ones that differ.
 */
import { AccountTransactionType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Site, SiteActions } from '@/session/site';
import { Checkbox } from '@/ui/form/Checkbox';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { CreateTransactionForm } from './CreateTransactionForm';
import '../frame/console-form.css';
import './billing.css';

/**
 * Kept outside the component so that the form gets the same array on each render.
 */
const PAYMENTS = [AccountTransactionType.PAYMENT];

/** How the site bills its companies, and payments of which nobody knows yet whose they are. */
export function ResellerBillingSettings() {
  const isLoaded = useStore(Site, () => Site.isLoaded());
  return (
    <>
      <PageHead title={<Text id="reseller.billing.title" />} />
      {isLoaded ? (
        <div className="stack stack--wide">
          <Switches />
          <section className="money-part">
            <CreateTransactionForm
              CREATE_ACCOUNT_TRANSACTION_AVAILABLE_TYPES={PAYMENTS}
              noOrganizationAssignedPayment
            />
          </section>
        </div>
      ) : (
        <Loading />
      )}
    </>
  );
}

/**
 * Mounted only once the site is loaded, so the values read here are the stored ones and the
 * fallbacks stand for settings that were never made.
 */
function Switches() {
  const [customer_billing, invoicing, fraction] = useStore(Site, () => [
    Boolean(Site.get('customer_billing')),
    Boolean(Site.get('billing_contact_invoicing')),
    Site.get('yearly_subscription_discount') ?? 0,
  ]);
  const saving = useSaving('reseller.billing.update_success');
  const [billing_contact_invoicing, setInvoicing] = useEdited(invoicing);
  // Halves of a percent too: 0.155 * 100 is a bit more than it should be, 0.145 * 100 a bit less.
  const storedDiscount = String(Math.round(Number((fraction * 100).toFixed(6))));
  // The store keeps a fraction and the field shows whole percents: 0.145 becomes 14.5 once
  // `toFixed` has removed the floating point remainder, and is then rounded to 15.
  const [discount, setDiscount] = useEdited(storedDiscount);
  const save = async () => {
    // Takes whole numbers from 0 to 100, with blanks around them. An empty field passes too and
    // counts as 0, since `Number('')` is 0; 7.5, -5 and 101 are refused before anything is sent.
    if (!/^\s*(100|\d{0,2})\s*$/.test(discount))
      return { error: 'errors.validation.invalid.percentage_discount' };
    // Each setting is spread in only if it was changed, so an untouched one is not written back. A
    // discount of 15 is sent as 0.15.
    return SiteActions.update({
      id: Site.get('id') ?? '',
      ...(billing_contact_invoicing !== invoicing && { billing_contact_invoicing }),
      // The discount is shown without its half percent, so it is only sent when it was edited.
      ...(discount !== storedDiscount && { yearly_subscription_discount: Number(discount) / 100 }),
    });
  };
  return (
    <div className="console-form">
      <SavingForm saving={saving} onSave={save}>
        <Checkbox name="customer_billing" checked={customer_billing} disabled readOnly>
          <Text id="reseller.billing.enable_customer_billing" />
        </Checkbox>
        <Checkbox
          name="billing_contact_invoicing"
          checked={billing_contact_invoicing}
          onChange={() => setInvoicing(!billing_contact_invoicing)}
        >
          <Text id="reseller.billing.billing_contact_invoicing" />
        </Checkbox>
        <TextField
          id="percentage_discount"
          name="yearly_subscription_discount"
          inputMode="numeric"
          autoComplete="off"
          label={<Text id="reseller.billing.yearly_subscription_discount" />}
          value={discount}
          onChange={({ target }) => setDiscount(target.value)}
        />
      </SavingForm>
    </div>
  );
}
