interface Plan {
  readonly id: number;
  readonly host_limit: number;
}

/**
 * A company's number of hosts is what its plans have room for together, since that is what it pays for. The first plan
 * grows; fewer hosts make room in it as far as nobody has the place, then in the next one.
 */
export function spreadHosts<P extends Plan>(
  plans: readonly P[],
  hosts: number,
  inUse: (plan: P) => number,
): (P & { readonly before: number })[] {
  let change = hosts - plans.reduce((sum, { host_limit }) => sum + host_limit, 0);
  return plans.map((plan) => {
    const lowest = Math.min(Math.max(inUse(plan), 1), plan.host_limit);
    const host_limit = Math.max(plan.host_limit + change, lowest);
    change -= host_limit - plan.host_limit;
    return { ...plan, host_limit, before: plan.host_limit };
  });
}
