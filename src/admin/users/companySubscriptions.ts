/** What a company can give a host. */
export interface CompanySubscription {
  readonly id: number;
  readonly plan: boolean;
  readonly product_name: string;
  readonly host_limit?: number | null;
  /** In the currency's smallest unit. */
  readonly per_user_amount?: number | null;
}

const NONE: readonly CompanySubscription[] = [];

export const useCompanySubscriptions = (_organizationId: number): readonly CompanySubscription[] => NONE;

/** In which currency the company pays. */
export const useCompanyCurrency = (_organizationId: number) => 'usd';
