import type { ReactNode } from 'react';
import { Link } from '@/ui/link/Link';
import { AdminUrls } from '../AdminUrls';

type Props = {
  transactionTypeIndex: number;
  /** The only type that has this link. */
  showTransactionTypeIndex: number;
  to: string;
  query: Readonly<Record<string, number>>;
  children: ReactNode;
};

/** Leads from a transaction to what it was for. */
export const UsageChargeLink = ({
  transactionTypeIndex,
  showTransactionTypeIndex,
  to,
  query,
  children,
}: Props) =>
  transactionTypeIndex === showTransactionTypeIndex ? (
    <Link to={AdminUrls.buildCompanyUrl(to, query)}>{children}</Link>
  ) : null;
