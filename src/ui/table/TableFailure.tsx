import type { Failure } from '@/core/requests';
import { Button } from '../button/Button';
import { Text } from '../text';

const NOT_ALLOWED = [401, 403];

/** In place of the rows: why there are none, and a way to try again where that can help. */
export function TableFailure({ error, onRetry }: { error: Failure; onRetry: () => void }) {
  const isAllowed = !(
    typeof error === 'object' &&
    'status' in error &&
    NOT_ALLOWED.includes(error.status ?? 0)
  );
  return (
    <div className="table__failure" role="alert">
      <Text id={isAllowed ? 'table.error_occured_while_load_data' : 'errors.unauthorized'} />
      {isAllowed && (
        <Button look="secondary" size="small" onClick={onRetry}>
          <Text id="buttons.retry" />
        </Button>
      )}
    </div>
  );
}
