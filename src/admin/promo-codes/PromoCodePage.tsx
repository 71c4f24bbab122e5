import { TextField } from '@/ui/form/TextField';
import { RecordPage } from '@/ui/frames/records';
import { Text } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { PromoCodeActions, PromoCodesStore } from './PromoCodes';

/** A new promo code, or the one that `id` in the address names. */
export const PromoCodePage = ({ isNew = false }) => (
  <RecordPage
    store={PromoCodesStore}
    actions={PromoCodeActions}
    isNew={isNew}
    title={isNew ? 'promo_codes.add.title' : 'promo_codes.edit.title'}
    list={() => AdminUrls.buildCompanyUrl('/promo-codes')}
    deletion={{
      title: 'promo_codes.confirm_delete.title',
      description: 'promo_codes.confirm_delete.description',
    }}
  >
    {(field) => (
      <>
        <TextField
          {...field('code')}
          label={<Text id="promo_codes.form.code" />}
          note={<Text id="promo_codes.form.code.description" />}
          maxLength={64}
        />
        <TextField
          {...field('percentage_discount')}
          label={<Text id="promo_codes.form.percentage_discount" />}
          note={<Text id="promo_codes.form.percentage_discount.description" />}
          inputMode="numeric"
        />
      </>
    )}
  </RecordPage>
);
