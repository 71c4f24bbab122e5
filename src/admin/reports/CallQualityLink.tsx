import { Account } from '@/session/account';
import { ExternalLink } from '@/ui/link/ExternalLink';

/** Where a deployment shows how well each meeting was heard and seen, if anywhere. */
const callQualityPageUrl: string = import.meta.env?.VITE_CALL_QUALITY_PAGE_URL ?? '';

/** A meeting's id; the reseller's administrators get from it to the quality of its calls. */
export function CallQualityLink({ id }: { id: number }) {
  if (!callQualityPageUrl || !Account.isResellerAdmin()) return id;
  return (
    <ExternalLink href={`${callQualityPageUrl}/rtcp/-/${id}`} target="_blank">
      {id}
    </ExternalLink>
  );
}
