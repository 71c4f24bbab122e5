import type { Service } from '../../../ground/service';

/** Opens the pages of what a meeting looks at, for as long as it does. The file itself stays its owner's. */
export const presentationKey = ({ tokens }: Pick<Service, 'tokens'>, { id }: { readonly id: number }) =>
  tokens.mac('presentation', String(id));
