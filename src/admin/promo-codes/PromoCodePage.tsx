import { RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { Empty } from '@/ui/empty/Empty';
import { askFirst } from '@/ui/form/askFirst';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { TableFailure } from '@/ui/table/TableFailure';
import { useWholeTable } from '@/ui/table/useServerTable';
import { Text } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { type PromoCode, PromoCodeActions, PromoCodesStore } from './PromoCodes';

const toList = () => RequestHelper.navigate(AdminUrls.buildCompanyUrl('/promo-codes'));

const askToDelete = () =>
  askFirst({
    title: <Text id="promo_codes.confirm_delete.title" />,
    children: <Text id="promo_codes.confirm_delete.description" />,
    confirm: <Text id="buttons.delete" />,
    confirmType: 'error',
    cancel: <Text id="buttons.cancel" />,
  });

function PromoCodeForm({ held }: { held?: PromoCode }) {
  const saving = useSaving();
  const remove = async ({ id }: PromoCode) => {
    if ((await askToDelete()) && (await saving.save(() => PromoCodeActions.destroy(id)))) toList();
  };
  return (
    <SavingForm
      saving={saving}
      onSave={(entries) => {
        const typed = (name: string) => String(entries.get(name) ?? '').trim();
        const record = { code: typed('code'), percentage_discount: typed('percentage_discount') };
        return held ? PromoCodeActions.update(held.id, record) : PromoCodeActions.create(record);
      }}
      onSaved={toList}
      actions={
        <>
          <Button look="tertiary" onClick={toList}>
            <Text id="buttons.back" />
          </Button>
          {held && (
            <Button look="clear" icon="trash" onClick={() => void remove(held)}>
              <Text id="buttons.delete" />
            </Button>
          )}
        </>
      }
    >
      <TextField
        id="code"
        name="code"
        label={<Text id="promo_codes.form.code" />}
        note={<Text id="promo_codes.form.code.description" />}
        maxLength={64}
        autoComplete="off"
        defaultValue={held?.code}
      />
      <TextField
        id="percentage_discount"
        name="percentage_discount"
        inputMode="numeric"
        label={<Text id="promo_codes.form.percentage_discount" />}
        note={<Text id="promo_codes.form.percentage_discount.description" />}
        autoComplete="off"
        defaultValue={held?.percentage_discount}
      />
    </SavingForm>
  );
}

export const AddPromoCodePage = () => (
  <div className="page__form">
    <PageHead title={<Text id="promo_codes.add.title" />} />
    <PromoCodeForm />
  </div>
);

/** The promo code that `id` in the address names. */
export function EditPromoCodePage() {
  const { data, loading, error, onRetry } = useWholeTable({
    store: PromoCodesStore,
    actions: PromoCodeActions,
  });
  const held = data.find(({ id }) => String(id) === RequestHelper.getQueryStringValue('id'));
  return (
    <div className="page__form">
      <PageHead title={<Text id="promo_codes.edit.title" />} />
      {error && <TableFailure error={error} onRetry={onRetry} />}
      {held && <PromoCodeForm key={held.id} held={held} />}
      {!held && !loading && !error && <Empty title={<Text id="error_page.not_found.heading" />} />}
    </div>
  );
}
