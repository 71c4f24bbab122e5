import { billingPeriods } from '@/ui/formats';
import { Text } from '@/ui/text';

/** The word that prices use for a billing period: "month" for "Monthly". */
export function BillingPeriod({ of }: { of: string | null | undefined }) {
  const unit = of ? billingPeriods[of] : undefined;
  return unit && <Text id={`product.period.${unit}`} />;
}
