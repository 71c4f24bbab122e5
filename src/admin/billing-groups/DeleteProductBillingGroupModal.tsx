import { useState } from 'react';
import { ProductBillingGroupActions } from '@/billing/product-groups';
import type { Failure } from '@/core/requests';
import { Alert } from '@/ui/alert/Alert';
import { FormError } from '@/ui/form/FormError';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';

type Props = { productBillingGroupID: number; name: string };

/** Asks before a product loses a group of numbers. */
export function DeleteProductBillingGroupModal({ productBillingGroupID, name }: Props) {
  const [isDeleting, setDeleting] = useState(false);
  const [error, setError] = useState<Failure>();
  async function remove() {
    const close = ModalActions.closer();
    setDeleting(true);
    const outcome = await ProductBillingGroupActions.destroy(productBillingGroupID);
    setDeleting(false);
    if (outcome.error) setError(outcome.error);
    else close();
  }
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id="product_billing_groups.confirm_delete.title" />}
      confirm={<Text id="product_billing_groups.delete_link" />}
      confirmType="error"
      cancel={<Text id="buttons.cancel" />}
      loading={isDeleting}
      onConfirm={() => void remove()}
      onCancel={() => ModalActions.hide()}
    >
      <p>
        <Text id="product_billing_groups.confirm_delete.description" values={{ group: name }} />
      </p>
      <Alert open={error !== undefined} type="error" message={error && <FormError error={error} />} />
    </ConfirmModal>
  );
}
