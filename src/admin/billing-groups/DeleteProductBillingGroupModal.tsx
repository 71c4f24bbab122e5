/*
 * Ties the shared deletion dialog to one billing group of a product. Only the id decides what
 * `destroy` is called with; the name merely appears in the question, so both must come from the
 * same record.
 */
import { ProductBillingGroupActions } from '@/billing/product-groups';
import { DeletionModal } from '@/ui/form/DeletionModal';
import { Text } from '@/ui/text';

type Props = { productBillingGroupID: number; name: string };

/** Asks before a product loses a group of numbers. */
export const DeleteProductBillingGroupModal = ({ productBillingGroupID, name }: Props) => (
  <DeletionModal
    title={<Text id="product_billing_groups.confirm_delete.title" />}
    confirm={<Text id="product_billing_groups.delete_link" />}
    onDelete={() => ProductBillingGroupActions.destroy(productBillingGroupID)}
  >
    <p>
      <Text id="product_billing_groups.confirm_delete.description" values={{ group: name }} />
    </p>
  </DeletionModal>
);
